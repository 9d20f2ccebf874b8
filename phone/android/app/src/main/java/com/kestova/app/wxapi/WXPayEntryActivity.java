package com.kestova.app.wxapi;

import ee.forgr.plugin.capacitor_wechat.WechatResponseActivity;

/** WeChat looks for it by this name. */
public class WXPayEntryActivity extends WechatResponseActivity {}
