using System.Globalization;
using Vyr.Content;
using Vyr.Sdk;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>The persistent loading panel: background, progress bar, version, and the layer that popups are parented to.</summary>
public sealed class LoadPanel : Component
{
    public LoadBarPanel bar = null!;
    public Label version = null!;
    public ProgressBar? progressBar;
    [NotAuthored] public NScene? m_Owner;
    [NotAuthored] public SceneObject? PopUpLayer;

    public static LoadPanel? instance => GameRoot.Instance?.loadPanel;

    protected override void WhenCreated()
    {
        version.Text = typeof(LoadPanel).Assembly.GetName().Version!.ToString(3);
        PopUpLayer = Object.Find("PopUpPanel");
    }

    /// <summary>The bar follows the progress of a scene.</summary>
    public void SetOwner(NScene scene) => bar.SetOwner(scene);
    public void SetProgress(float _value, string _text) => bar.SetProgress(_value, _text);
    public void StartProgress(string _text) => bar.StartProgress(_text);
    public void EndProgress() => bar.EndProgress();
    public void SetResume(string _text) => bar.SetResume(_text);

    public void CloseVersion() => version.Object.SetActive(false);

    /// <summary>Shows build, platform, channel and patch, from the server's answer or else from the shipped version record.</summary>
    public void RefreshVersion()
    {
        var known = VersionManager.Instance?.lastedVersionOnServer ?? VersionManager.Instance?.curVersionOnClient;
        if (known != null)
        {
            var patch = int.TryParse(known.patch_version, CultureInfo.InvariantCulture, out var number) ? number : 0;
            version.Text = $"{known.build}.{known.platform}.{known.channel}.{patch}";
            return;
        }
        var packageCode = UAndroid.GetMetaData("PACKAGE_VERCODE");
        EngineLog.Info("packageCode===>" + packageCode);
        version.Text = $"{Platform.GetBuild()}.{(int)Device.System}.{Platform.GetLocalChannel()}.{Platform.GetBaseVersion()}"
            + (string.IsNullOrEmpty(packageCode) ? "" : $"({packageCode})");
    }

    /// <summary>Destroys the objects that were parented to the panel.</summary>
    public static void Destroy()
    {
        SceneObject.DestroyNow(LoadingUI.instance.OrNull()?.Object);
        SceneObject.DestroyNow(VideoUI.instance.OrNull()?.Object);
    }
}
