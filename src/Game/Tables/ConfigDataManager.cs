using System.Collections;
using System.Net.Http.Headers;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Tables;

/// <summary>
/// Knows every table that the game loads at its start, and loads them a few per frame: from the content, or from one JSON
/// document that a server keeps current while designers work.
/// </summary>
public sealed partial class ConfigDataManager : CSingleton<ConfigDataManager>
{
    private const int FilesPerFrame = 20;

    public readonly Dictionary<string, IConfigManager> configTypeDic = [];

    public ConfigDataManager() => initializeConfigMgrMap();

    /// <summary>True once every table went through loading.</summary>
    public bool initialized { get; private set; }

    /// <summary>The downloaded document; the texts are in it too.</summary>
    public JObject? JsonRawData { get; private set; }

    /// <summary>Answers requests for the document.</summary>
    internal static HttpMessageHandler Server { get; set; } = new SocketsHttpHandler();

    public IEnumerator Init() => Config.isUseNetConfig ? RequestConfig() : LoadConfigAsset();

    public IEnumerator RequestConfig()
    {
        using var client = new HttpClient(Server, disposeHandler: false);
        var reply = Download(client, Config.configUrl);
        while (!reply.IsCompleted)
            yield return null;

        try
        {
            JsonRawData = EngineUtil.AsJson(reply.GetAwaiter().GetResult());
        }
        catch (Exception fault)
        {
            Log.Write(LogLevel.ERROR, fault.Message);
            yield break;
        }
        for (var load = LoadConfigAsset(); load.MoveNext();)
            yield return load.Current;
    }

    public IEnumerator LoadConfigAsset()
    {
        if (initialized)
            yield break;
        var count = 0;
        foreach (var name in configTypeDic.Keys)
        {
            loadFile(name);
            if (++count % FilesPerFrame == 0)
                yield return null;
        }
        TalentCfgMgr.instance.Initialize();
        initialized = true;
    }

    /// <summary>The next use starts afresh. Tables keep their rows until they are loaded again.</summary>
    public void Clear()
    {
        Forget();
        initialized = false;
    }

    private static async Task<string> Download(HttpClient client, string url)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url) { Content = new ByteArrayContent([]) };
        request.Content.Headers.ContentType = MediaTypeHeaderValue.Parse("application/json; charset=utf-8");
        using var reply = await client.SendAsync(request).ConfigureAwait(false);
        return await reply.EnsureSuccessStatusCode().Content.ReadAsStringAsync().ConfigureAwait(false);
    }

    private void loadFile(string name)
    {
        if (Config.isUseNetConfig)
            LoadFromDocument(name);
        else if (Asset.Load<TextAsset>("Database/" + name) is { } file)
            configTypeDic[name].Init(file);
        else
            Log.Write(LogLevel.ERROR, "Does not exist config file name :" + name);
    }

    private void LoadFromDocument(string name)
    {
        if (JsonRawData == null)
            return;
        if (!JsonRawData.TryGetValue(name, out var rows))
        {
            Log.Write(LogLevel.ERROR, "Does not exist config file name : {0}", name);
            return;
        }
        try
        {
            configTypeDic[name].Init(rows.ParseList);
        }
        catch (Exception fault)
        {
            Log.Write(LogLevel.ERROR, "Deserialize config file name : {0} Failed, error: {1}!", name, fault.Message);
        }
    }
}
