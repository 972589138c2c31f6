using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>The texts that players read, in all languages.</summary>
public sealed partial class ContentTextsTests
{
    [Fact]
    public void EveryLanguageHasTheSameTextsWithTheSamePlaceholders()
    {
        var english = Read("language/language_1");
        for (var id = 0; id < (int)Language.E_LanguageId.MAX_COUNT; id++)
        {
            var texts = Read("language/language_" + id);
            Assert.Empty(english.Keys.Except(texts.Keys).Select(key => $"language_{id} lacks {key}"));
            Assert.Equal(english.Keys, texts.Keys);
            var mismatched = texts.Where(text => !Placeholders(text.Value).SetEquals(Placeholders(english[text.Key])));
            Assert.Empty(mismatched.Select(text => $"language_{id}: {text.Key}"));
        }
        Assert.Empty(Read("Builtin/language_1").Except(english));
    }

    [Fact]
    public void WhatCodeAndScriptsAskForExists()
    {
        var texts = Read("language/language_1");
        var files = Directory.EnumerateFiles(Path.Combine(SourceTree.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(SourceTree.Content, "*.lua", SearchOption.AllDirectories));
        Assert.Empty(
            from file in files
            from Match asked in AskedFor().Matches(File.ReadAllText(file))
            where !texts.ContainsKey(asked.Groups[1].Value)
            select $"{Path.GetFileName(file)}: {asked.Groups[1].Value}");
    }

    /// <summary>Other names for things of the glossary, and spellings that no other text uses.</summary>
    [Theory]
    [InlineData(0, "击杀|阵亡|复活|课程|区域|批靶|陪练|皮肤|您")]
    [InlineData(1, @"\b(kill(s|ed)?|take down|skins?|armor|color)\b")]
    [InlineData(2, "การรบ|ฆ่า|บรรจุกระสุน|พยาบาล|ก้านซ้าย|ก้านขวา|สกิน")]
    [InlineData(3, @"\b(tướng|khu vực|thiên phú|vũ khí|bấm|tùy|hủy)\b")]
    [InlineData(4, @"\b(pertempuran|talenta|kill|gugur|mengelak|stik|gim|skin|Anda)\b")]
    public void AThingHasOneName(int language, string otherNames) => Assert.DoesNotContain(
        Read("language/language_" + language), text => Regex.IsMatch(text.Value, otherNames, RegexOptions.IgnoreCase));

    private static Dictionary<string, string> Read(string path)
    {
        var texts = new Dictionary<string, string>();
        for (var file = new TabFile(path, SourceTree.Table(path).Text); file.Next();)
            texts.Add(file.Get<string>("id")!, file.Get<string>("lang")!);
        return texts;
    }

    private static HashSet<string> Placeholders(string text) => [.. Placeholder().Matches(text).Select(match => match.Value)];

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Placeholder();

    /// <summary>Whole keys only; what is put together from parts can't be seen from outside.</summary>
    [GeneratedRegex("""(?<=Language\.GetValue\(\s*|\btext[ (]|\btexts \{[^}]*= )["']([^"']+)["'](?!\s*(\+|\.\.))""")]
    private static partial Regex AskedFor();
}
