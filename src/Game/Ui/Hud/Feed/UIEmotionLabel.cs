namespace Vyr.Ui;

/// <summary>
/// A label with inline sprites. "%patlas$sprite$" in its text becomes a run of blanks with that sprite on top;
/// "%%" is a per cent sign, and incomplete markup stays as it stands.
/// </summary>
public sealed class UIEmotionLabel : Label
{
    private const string atlasPath = "Prefabs/Atlas/", SpriteObjectName = "(clone)emotion_sprite";
    private const int SpriteDepth = 30;

    /// <summary>An en space is at least <see cref="BlankWidth"/> units wide from font size 12 on.</summary>
    private const char Blank = '\u2002';
    private const float BlankWidth = 6;

    /// <summary>All sprites come from here, whatever atlas the markup names.</summary>
    public Atlas? mAtlas;

    /// <summary>Taller sprites shrink to this height; 0 leaves every sprite its own size.</summary>
    public int maxSpriteHeight;

    [NotAuthored] public readonly List<EmotionData> m_spriteList = [];

    private string m_newEmotionText = "";

    /// <summary>The previous icon's place in the text, and the extra lines reserved above its line.</summary>
    private int lastIndex, lastScale = 1;

    public float MultipleScale { get; set; } = 1;

    /// <summary>Makes a player's name plain text for this label.</summary>
    public static string Escape(string? name) => HudText.Name(name).Replace("%", "%%");

    public static int CaculateBlankNeed(float spriteWidth) => (int)MathF.Ceiling(spriteWidth / BlankWidth);

    /// <summary>Replaces the markup in the label's present text.</summary>
    public void ShowEmotionLabel()
    {
        m_spriteList.Clear();
        foreach (var child in Object.Children)
            child.SetActive(false);
        CutAndShowEmotionLabel(Text);
        Text = m_newEmotionText;
        // Only now is the layout final: each blank and line break moved what was placed before it.
        foreach (var icon in m_spriteList)
            PlaceEmotionSprite(icon);
    }

    private void CutAndShowEmotionLabel(string text)
    {
        m_newEmotionText = "";
        for (var at = 0; at < text.Length;)
        {
            if (GetEmotionData(text, at) is { } icon)
            {
                at = icon.end_index;
                GenEmotionLabel(icon);
                continue;
            }
            var isEscape = text.AsSpan(at).StartsWith("%%");
            var next = isEscape ? at + 1 : text.IndexOf('%', at + 1);
            if (next < 0)
                next = text.Length;
            m_newEmotionText += text[at..next];
            at = isEscape ? at + 2 : next;
        }
    }

    private static EmotionData? GetEmotionData(string text, int start)
    {
        if (!text.AsSpan(start).StartsWith("%p"))
            return null;
        var atlasEnd = text.IndexOf('$', start);
        var spriteEnd = atlasEnd < 0 ? -1 : text.IndexOf('$', atlasEnd + 1);
        if (spriteEnd < 0)
            return null;
        return new()
        {
            start_index = start,
            end_index = spriteEnd + 1,
            atlas_name = atlasPath + text[(start + 2)..atlasEnd],
            sprite_name = text[(atlasEnd + 1)..spriteEnd],
        };
    }

    /// <summary>Appends the icon's blanks. From here on its indices are those of the blanks in the new text.</summary>
    private void GenEmotionLabel(EmotionData icon)
    {
        if (CreateEmotionSprite(icon) is not { } sprite)
            return;
        var size = sprite.Size * MultipleScale;
        icon.go = sprite.Object;
        icon.sprite_width = size.X;
        icon.start_index = m_newEmotionText.Length;
        m_newEmotionText += new string(Blank, CaculateBlankNeed(size.X));
        icon.end_index = m_newEmotionText.Length;
        m_spriteList.Add(icon);

        var wraps = NeedWrap(icon);
        if (wraps)
            InsertBreaks(icon.start_index, 1);
        GenCarriageReturn(icon, size.Y, wraps);
    }

    private Sprite? CreateEmotionSprite(EmotionData icon)
    {
        if (!mAtlas.IsAlive())
        {
            Log.Write(LogLevel.ERROR, "Texture Atlas Has not been assigned!");
            return null;
        }
        var holder = Object.Children.ElementAtOrDefault(m_spriteList.Count) ?? new SceneObject(SpriteObjectName, Object);
        var sprite = holder.GetOrAdd<Sprite>();
        sprite.Atlas = mAtlas;
        sprite.SpriteName = icon.sprite_name!;
        sprite.Depth = SpriteDepth;
        sprite.Pivot = Pivot.BottomLeft;
        sprite.Size = Vector2.Zero;
        sprite.MakePixelPerfect();
        if (maxSpriteHeight > 0 && sprite.Height > maxSpriteHeight)
            sprite.Size *= (float)maxSpriteHeight / sprite.Height;
        holder.LocalScale = new(MultipleScale);
        holder.SetActive(true);
        return sprite;
    }

    private bool NeedWrap(EmotionData icon)
    {
        // Blanks may hang over the edge of a line; a letter behind them shows whether they fit.
        Text = m_newEmotionText + ".";
        return !CheckIfSameLine(icon.start_index, icon.end_index);
    }

    /// <summary>Makes room above the icon's line for a sprite that is taller than the letters.</summary>
    private void GenCarriageReturn(EmotionData icon, float spriteHeight, bool wrapped)
    {
        Text = m_newEmotionText;
        var needed = (int)MathF.Ceiling(spriteHeight / FontSize) - 1;
        var reserved = CheckIfSameLine(icon.start_index, lastIndex) ? lastScale : 0;
        var breaks = Math.Max(needed - reserved, 0);
        lastScale = Math.Max(needed, reserved);
        if (breaks > 0 && !wrapped)
        {
            breaks++;
            lastScale++;
        }
        InsertBreaks(FindLineFirstIndex(icon.start_index), breaks);
        lastIndex = icon.start_index;
    }

    private void InsertBreaks(int index, int count)
    {
        m_newEmotionText = m_newEmotionText.Insert(index, new string('\n', count));
        foreach (var icon in m_spriteList)
        {
            if (icon.start_index < index)
                continue;
            icon.start_index += count;
            icon.end_index += count;
        }
    }

    /// <summary>Centres the sprite on its blanks, and on its line as far as it fits there.</summary>
    private void PlaceEmotionSprite(EmotionData icon)
    {
        var first = PrintedIndex(icon.start_index);
        var corner = PositionOf(first);
        var room = PositionOf(PrintedIndex(icon.end_index)).X - corner.X;
        var height = icon.go!.Get<Sprite>()!.Height * MultipleScale;
        var bottom = corner.Y - LineHeight + (height <= 2 * FontSize ? (LineHeight - height) / 2 : 0);
        icon.line_index = LineOf(first);
        icon.pos = new(corner.X + Math.Max(room - icon.sprite_width, 0) / 2, bottom, 0);
        icon.go.LocalPosition = icon.pos;
    }

    private bool CheckIfSameLine(int first, int second) => LineOf(PrintedIndex(first)) == LineOf(PrintedIndex(second));

    private int FindLineFirstIndex(int index)
    {
        var printed = PrintedIndex(index);
        while (printed > 0 && LineOf(printed - 1) == LineOf(printed))
            printed--;
        return RichText.Origins(Text)[printed];
    }

    /// <summary>The label counts characters without their colour tags.</summary>
    private int PrintedIndex(int index) => RichText.PrintedLength(Text.AsSpan(0, Math.Min(index, Text.Length)));
}
