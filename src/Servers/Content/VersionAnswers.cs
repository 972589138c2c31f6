using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Content;

namespace Vyr.Servers;

/// <summary>
/// "GetVersions": the newest version of the content and the ways there. The packer's release file is read each time, so a new patch
/// counts from its first moment.
/// </summary>
internal sealed class VersionAnswers(ServerOptions options, string contentUrl)
{
    public JObject Answer(JArray arguments)
    {
        var file = Path.Combine(options.PackFolder, PackLayout.Release);
        var info = File.Exists(file) ? JsonConvert.DeserializeObject<VersionInfo>(File.ReadAllText(file)) : null;
        info ??= new() { patch_version = "1" };
        info.bundle_id = (string?)arguments.ElementAtOrDefault(0) ?? "";
        info.platform = (int?)arguments.ElementAtOrDefault(1) ?? 0;
        info.url = contentUrl;
        info.hotfix_cdn_url = contentUrl + PackLayout.Patches + "/";
        return new() { ["data"] = JObject.FromObject(info) };
    }
}
