// Swift can't import Alipay's library by itself, because that has no module map.
#import <AlipaySDK/AlipaySDK.h>
