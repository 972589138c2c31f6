/*
 * Shows chat lines with pictures in them on a panel, and below them a selected input field that
 * already holds text. Both use the label that Text builds. The panel, lines and field hang under
 * one root, whose layer is passed on at the end.
 */
namespace Showcase.Scenes;

public sealed class ChatText : IShowcaseScene
{
    /// <summary>
    /// The lines try colour marks, several scripts, pictures side by side, names and brackets that
    /// are no valid marks, and a text too long for one row.
    /// </summary>
    private static readonly string[] Lines =
    [
        "[57BEFF]Ann[-]  Well played |smile| one more?",
        "[57BEFF]洛云[-]  再来一局 |laugh||laugh| 我守港口",
        "[FF5A5A]ใบเตย[-]  ระเบิดอยู่ที่โรงเก็บของ |wow| ไปทางซ้าย",
        "[57BEFF]Đặng[-]  |nothing| is no picture, [nor is this, and |this neither",
        "[57BEFF]Cahaya[-]  |wink||cool||sad||cry||angry||sleep||heart||star||bolt||anchor| and a long line that has to go on below the "
            + "first one because it does not fit",
    ];

    public string About => "Chat with pictures between the words, and a field to type some: |smile|";

    public void Open()
    {
        Backdrop.Hall();
        var root = UiKit.Open().Object;
        var ground = new SceneObject("Ground", root).Add<Sprite>();
        ground.SpriteName = "PanelLarge";
        ground.Type = SpriteType.Sliced;
        ground.Size = new(700, 560);
        var y = 240f;
        foreach (var line in Lines)
        {
            var text = Text(root, new(-310, y), 620);
            text.text = line;
            // The height is read after the text is set, since a wrapped line is taller. A label 40
            // high at 240 puts the next one at 184.
            y -= text.height + 16;
        }

        var field = new SceneObject("Field", root) { LocalPosition = new(0, -220, 0) };
        var box = field.Add<Sprite>();
        box.SpriteName = "Field";
        box.Type = SpriteType.Sliced;
        box.Size = new(620, 56);
        box.Depth = 1;
        // The label is made and named before the input is added to the field, so the input finds
        // it there.
        var label = Text(field, new(-296, 18), 590);
        label.Object.Name = "Label";
        var input = field.Add<SymbolInput>();
        input.defaultText = "Say something";
        input.value = "On my way |bolt| wait for me";
        input.isSelected = true;
        // Has to follow the creation of the children, to carry the root's layer to them.
        root.SetLayer(root.Layer);
    }

    private static SymbolLabel Text(SceneObject parent, Vector2 at, int width)
    {
        var o = new SceneObject("Text", parent) { LocalPosition = new(at, 0) };
        // The object stays off while the label is set up, so that it first becomes active with its
        // font, sizes and width in place.
        o.SetActive(false);
        var label = o.Add<SymbolLabel>();
        label.emojiFont = Assets.Find<Font>("Fonts/Emoji");
        label.fontSize = 21;
        label.symbolSize = 21;
        label.width = width;
        label.depth = 2;
        label.colorTint = UiTheme.Text;
        o.SetActive(true);
        return label;
    }
}
