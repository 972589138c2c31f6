namespace Engine.Tests;

public class TextTests : World
{
    private static TextLayout Set(
        string text, float width,
        TextOverflow overflow = TextOverflow.ResizeHeight, float height = 1000, bool ellipsis = false, int maxLines = 0)
    {
        var layout = new TextLayout(Font.Default, bold: false);
        layout.Set(text, hasTags: true, new(20, width, height, overflow, MaxLines: maxLines, Ellipsis: ellipsis));
        return layout;
    }

    [Theory]
    [InlineData("英雄集结，准备战斗！“夺取旗帜”的玩家将获得双倍奖励（限时）。", "，。！”）、", "“（")]
    [InlineData("ยินดีต้อนรับสู่สนามรบ เลือกฮีโร่ของคุณแล้วเริ่มการต่อสู้ได้เลย", "ะาำิีึืุู็่้๊๋์ๆ", "เแโใไ")]
    [InlineData("Chọn anh hùng của bạn và bắt đầu trận đấu để nhận phần thưởng.", ".", "")]
    [InlineData("Pilih pahlawanmu dan mulai bertarung untuk mendapatkan hadiah.", ".", "")]
    [InlineData("Choose your hero and take the harbour before the others do.", ".", "")]
    public void LinesBreakWhereAReaderWouldBreakThem(string text, string neverFirst, string neverLast)
    {
        var layout = Set(text, 150);
        Assert.InRange(layout.Lines.Count, 3, 8);
        Assert.All(layout.Glyphs.ToArray(), glyph => Assert.NotEqual(0, glyph.Id));
        Assert.Equal(text, string.Concat(layout.Lines.Select(line => text[line.Start..line.End])));
        foreach (var line in layout.Lines)
        {
            Assert.InRange(line.Width, 1, 150.5f);
            Assert.DoesNotContain(text[line.Start], neverFirst);
            Assert.DoesNotContain(text[line.End - 1], neverLast);
            // Words stay whole where there are spaces.
            if (char.IsAsciiLetter(text[line.Start]) && line.Start > 0)
                Assert.Equal(' ', text[line.Start - 1]);
        }
    }

    [Theory]
    [InlineData("กล่องขาวฟื้นพลังชีวิต กล่องเขียวคือระเบิดมือ", "เบิดมือ")]
    [InlineData("จุดที่ยึดได้ให้คะแนน ครบ 1,000 คะแนนชนะ", "แนน")]
    [InlineData("บันทึกการตั้งค่าสำเร็จแล้ว", "เร็จ")]
    [InlineData("ทีมมองเห็นศัตรูทุกคนบนแผนที่ 5 วินาที", "วินาที")]
    public void ThaiWordsAndFiguresStayWholeOnTheirLine(string text, string secondPart)
    {
        for (var width = 100; width < 400; width += 5)
            Assert.DoesNotContain(Set(text, width).Lines, line => text[line.Start..].StartsWith(secondPart, StringComparison.Ordinal));
    }

    [Fact]
    public void ThaiLinesRatherEndEarlierThanInsideAWord()
    {
        const string text = "เดินผ่านเพื่อเก็บ กล่องขาวใช้ฟื้นพลังชีวิต";
        var lines = Set(text, Set(text, 0).Width - 5).Lines;
        Assert.StartsWith("ใช้", text[lines[1].Start..]);
    }

    [Fact]
    public void ThaiMarksStandOnTheirLettersAndVietnameseOnesToo()
    {
        // Combining marks have no advance.
        Assert.Equal(Set("กา", 0).Width, Set("ก่า", 0).Width, 2);
        Assert.Equal(Set("ế", 0).Width, Set("e\u0302\u0301", 0).Width, 2);
    }

    [Fact]
    public void ChineseMarksStandCloseToTheCharacterBefore()
    {
        var layout = Set("，、。：；！？", 0);
        foreach (var glyph in layout.Glyphs)
        {
            using var outline = Font.Face(glyph.Face, bold: false).Outline(glyph.Id, 1000)!;
            var left = outline.TightBounds.Left / 1000 + glyph.Offset.X;
            Assert.True(left is > 0 and < 0.2f, $"{layout.Text[glyph.Start]} begins at {left} of its cell");
        }
    }

    [Theory]
    [InlineData("[FF0000]red[-] plain", "red plain")]
    [InlineData("[FF0000]never closed", "never closed")]
    [InlineData("[-][-]too many[-]", "too many")]
    [InlineData("a [b] [ [zzzzzz] [FF00", "a [b] [ [zzzzzz] [FF00")]
    [InlineData("[", "[")]
    public void TagsNeverFail(string text, string plain) => Assert.Equal(plain, RichText.Strip(text));

    [Theory]
    [InlineData("[FF0000]trick[-]")]
    [InlineData("[[x]]")]
    [InlineData("[")]
    public void APlayersWordsSurviveEscaping(string text) => Assert.Equal(text, RichText.Strip("[57BEFF]" + RichText.Escape(text) + "[-]"));

    [Fact]
    public void TextsShrinkOrAreCutToTheirBox()
    {
        var text = "A rather long name for a button";
        var natural = Set(text, 0, TextOverflow.Free).Width;
        var shrunk = Set(text, natural / 2, TextOverflow.Shrink, height: 20);
        Assert.InRange(shrunk.Size, 8, 10);
        Assert.Single(shrunk.Lines);
        Assert.InRange(shrunk.Width, 1, natural / 2 + 0.5f);

        var cut = Set(text, natural / 2, TextOverflow.Clamp, height: 20, ellipsis: true);
        Assert.True(cut.IsCut);
        Assert.InRange(cut.Width, natural / 4, natural / 2 + 0.5f);
        Assert.Equal(2, Set(text, natural / 3, TextOverflow.ResizeHeight, maxLines: 2).Lines.Count);
    }

    [Fact]
    public void PlacesAndCharactersFindEachOther()
    {
        var layout = Set("Gì đó\nทดสอบ 测试", 300);
        for (var i = 0; i <= layout.Text.Length; i++)
        {
            var at = layout.PositionOf(i);
            var found = layout.IndexAt(at + new Vector2(0.01f, -5));
            // Inside a Thai syllable the nearest boundary is its edge.
            Assert.True(found == i || layout.Text[Math.Min(i, layout.Text.Length - 1)] >= 'ก', $"{i} became {found}");
        }
    }
}
