import { html } from 'hono/html'
import { app } from '../../kit.ts'

/** Stands in for the external feedback page. */
const page = (body: ReturnType<typeof html>) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta name="viewport" content="width=device-width" />
      <title>意见反馈</title>
      <style>
        body {
          margin: 20px;
          font: 16px/1.65 sans-serif;
        }
        textarea,
        button {
          box-sizing: border-box;
          width: 100%;
          padding: 12px;
          margin-top: 12px;
          font: inherit;
          border: 1px solid #c5c9d0;
          border-radius: 12px;
        }
        button {
          font-weight: 600;
          color: #fff;
          background: #2f6fed;
          border: 0;
          border-radius: 24px;
        }
      </style>
      ${body}
    </html>`

app.get('/api/feedback', (context) =>
  context.html(
    page(
      html`<form method="post">
        <label>哪里不好用，想要什么，都可以写<textarea name="text" rows="6" required></textarea></label>
        <button>提交</button>
      </form>`,
    ),
  ),
)

app.post('/api/feedback', (context) => context.html(page(html`<p>收到了，谢谢你的意见。</p>`)))
