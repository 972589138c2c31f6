using System.Diagnostics;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Showcase.Benchmarks;

/// <summary>A lobby round trip: a small request out, and a list of fifty players in.</summary>
public sealed class LobbyMessages : IBenchmark
{
    private const int Milliseconds = 500;

    public IEnumerable<string> Run()
    {
        var key = AppConst.WEBMSG_ENCRYPTBYTES;
        var node = new MessageNode { opcode = Opcode.UPDATE_GUIDE };
        node.EncodeData(out var request, [20, 3]);
        var briefs = new JArray(Enumerable.Range(1, 50).Select(id => new JObject
        {
            ["player_id"] = id,
            ["player_name"] = "Player" + id,
            ["lv"] = id,
            ["online"] = 1,
            ["offlineTime"] = "2026-01-01T00:00:00Z",
        }));
        var answer = new JObject
        {
            ["func_name"] = Opcode.GET_PLAYER_BRIEFS,
            ["data"] = new JObject { ["briefs"] = briefs },
            ["error"] = null
        }.ToString(Formatting.None);
        var plain = Encoding.UTF8.GetBytes(answer);
        var cipher = XXTEA.Encrypt(plain, key);
        yield return Measure($"written, {request.Length} bytes", () => node.EncodeData(out _, [20, 3]));
        yield return Measure($"encrypted, {request.Length} bytes", () => XXTEA.Encrypt(request, key));
        yield return Measure($"decrypted, {cipher.Length} bytes", () => XXTEA.Decrypt(cipher, key));
        yield return Measure($"read, {plain.Length} bytes", () => node.DecodeReceiveData(answer + "1"));
    }

    private static string Measure(string what, Action act)
    {
        for (var i = 0; i < 2000; i++)
            act();
        var before = GC.GetAllocatedBytesForCurrentThread();
        var count = 0;
        var watch = Stopwatch.StartNew();
        while (watch.ElapsedMilliseconds < Milliseconds)
            for (var i = 0; i < 100; i++, count++)
                act();
        return $"{count / watch.Elapsed.TotalSeconds,10:0} messages a second {what}; "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - before) / count} bytes allocated for each";
    }
}
