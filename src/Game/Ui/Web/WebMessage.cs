namespace Vyr.Ui;

/// <summary>A message from a page to the game, sent by navigating to an address such as vyr://friends?name=Ann.</summary>
public sealed record WebMessage(string RawMessage, string Scheme, string Path, IReadOnlyDictionary<string, string> Args)
{
    private const string Own = "vyr";

    /// <summary>Null for an ordinary address.</summary>
    public static WebMessage? Read(string url)
    {
        var parts = url.Split("://", 2);
        if (parts.Length < 2 || !parts[0].Equals(Own, StringComparison.OrdinalIgnoreCase))
            return null;
        var (path, query) = Cut(parts[1], '?');
        var args = new Dictionary<string, string>();
        foreach (var pair in query.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, value) = Cut(pair.Replace('+', ' '), '=');
            args[Uri.UnescapeDataString(name)] = Uri.UnescapeDataString(value);
        }
        return new(url, Own, Uri.UnescapeDataString(path).Trim('/'), args);

        static (string, string) Cut(string text, char at) =>
            text.IndexOf(at) is >= 0 and var end ? (text[..end], text[(end + 1)..]) : (text, "");
    }
}
