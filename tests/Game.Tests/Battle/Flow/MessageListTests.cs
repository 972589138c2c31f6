using System.Reflection;
using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>Client and room server speak the same messages: neither sends what the other ignores, or waits for what never comes.</summary>
public sealed partial class MessageListTests
{
    private static readonly Type[] Messages =
        [.. Enumerable.Range(0, ushort.MaxValue).Select(MessageTypes.New).OfType<BaseMessage>().Select(message => message.GetType())];

    /// <summary>These travel inside other messages, so one side may use them without naming them.</summary>
    private static readonly string[] Records =
    [
        .. Messages.SelectMany(message => message.GetFields(BindingFlags.Public | BindingFlags.Instance))
            .Select(member => (member.FieldType.GenericTypeArguments.FirstOrDefault() ?? member.FieldType).Name),
    ];

    [GeneratedRegex(@"\b(In[A-Z]\w+)")]
    private static partial Regex Request { get; }

    [GeneratedRegex(@"\b(Out[A-Z]\w+)")]
    private static partial Regex Notice { get; }

    [GeneratedRegex(@"\b(Out[A-Z]\w+)Signal\b")]
    private static partial Regex Listener { get; }

    [Fact]
    public void TheRoomAcceptsExactlyTheRequestsThatTheClientSends()
    {
        var sent = NamedIn("Game", Request);
        var accepted = NamedIn("Servers/Battle", Request);
        Assert.Contains(nameof(InDoShoot), sent);
        Assert.Empty(sent.Except(accepted).Except(Records));
        Assert.Empty(accepted.Except(sent));
    }

    [Fact]
    public void TheClientListensToExactlyTheNoticesThatTheRoomSends()
    {
        var sent = NamedIn("Servers/Battle", Notice);
        var heard = NamedIn("Game", Listener);
        Assert.Empty(heard.Except(sent));

        // The client awaits no answer to a hero change, so a refusal needs no listener.
        Assert.Equal([nameof(OutChangeHeroFail)], sent.Except(heard).Except(Records));
    }

    private static string[] NamedIn(string folder, Regex name) =>
    [
        .. Directory.EnumerateFiles(Path.Combine(SourceTree.Root, "src", folder), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Split(Path.DirectorySeparatorChar).Any(part => part is "Messages" or "obj"))
            .SelectMany(file => name.Matches(File.ReadAllText(file)))
            .Select(match => match.Groups[1].Value)
            .Intersect(Messages.Select(message => message.Name)),
    ];
}
