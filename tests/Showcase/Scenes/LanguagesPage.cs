namespace Showcase.Scenes;

public sealed class LanguagesPage : IShowcaseScene
{
    public string About => "Texts in five languages: sizes, line breaks, colours, outline, shadow, and what happens in a narrow box";

    private static readonly (string Title, string Text)[] Texts =
    [
        ("中文", "英雄集结！选择你的[FFB826]武器[-]，与队友一起守住旧港。“最后三十秒，别让他们靠近炸弹！”队长喊道。"),
        ("English", "Heroes, gather! Choose your [FFB826]weapon[-] and hold the old harbour with your team. “Thirty seconds left, "
            + "keep them off the bomb!”"),
        ("ไทย", "เหล่าฮีโร่รวมพล! เลือก[FFB826]อาวุธ[-]ของคุณแล้วช่วยเพื่อนร่วมทีมปกป้องท่าเรือเก่า เหลืออีกสามสิบวินาที "
            + "อย่าให้พวกเขาเข้าใกล้ระเบิด"),
        ("Tiếng Việt", "Các anh hùng, tập hợp! Hãy chọn [FFB826]vũ khí[-] và cùng đồng đội giữ vững bến cảng cũ. Còn ba mươi giây, "
            + "đừng để họ đến gần quả bom!"),
        ("Bahasa Indonesia", "Para pahlawan, berkumpul! Pilih [FFB826]senjatamu[-] dan pertahankan pelabuhan tua bersama timmu. "
            + "Tinggal tiga puluh detik, jauhkan mereka dari bom!"),
    ];

    public void Open()
    {
        Backdrop.Hall();
        var page = UiKit.Page("Languages", UiKit.Open());
        for (var i = 0; i < Texts.Length; i++)
        {
            var x = -600 + i * 242f;
            var (title, text) = Texts[i];
            Add(page, title, x, 320, 26, 220, TextOverflow.Shrink, height: 36, bold: true);
            var body = Add(page, text, x, 270, 16, 220, TextOverflow.ResizeHeight);
            var small = Add(page, text, x, 260 - body.Height, 14, 220, TextOverflow.ResizeHeight, maxLines: 3);
            small.Color = UiTheme.QuietText;
            var cut = Add(page, text, x, -110, 18, 220, TextOverflow.Clamp, height: 24);
            cut.Ellipsis = true;
            var shadow = Add(page, title, x, -150, 34, 220, TextOverflow.Shrink, height: 44, bold: true);
            shadow.Effect = TextEffect.Shadow;
            shadow.EffectDistance = new(2, 2);
            var outline = Add(page, title, x, -206, 34, 220, TextOverflow.Shrink, height: 44, bold: true);
            outline.Effect = TextEffect.Outline;
            outline.Color = UiTheme.Accent;
            outline.EffectColor = UiTheme.Deep;
            outline.EffectDistance = new(2, 2);
            Add(page, text, x, -270, 16, 220, TextOverflow.Shrink, height: 60);
        }
    }

    private static Label Add(SceneObject page, string text, float x, float y, float size, int width, TextOverflow overflow, int height = 20,
        bool bold = false, int maxLines = 0)
    {
        var label = new SceneObject("Text", page) { LocalPosition = new(x, y, 0), Layer = 5 }.Add<Label>();
        label.Pivot = Pivot.TopLeft;
        label.Size = new(width, height);
        label.FontSize = size;
        label.Bold = bold;
        label.Overflow = overflow;
        label.MaxLines = maxLines;
        label.Text = text;
        label.Color = UiTheme.Text;
        return label;
    }
}
