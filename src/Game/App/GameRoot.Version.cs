using System.Globalization;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>The user interface of the content update.</summary>
public sealed partial class GameRoot
{
    private const float SmallDownload = 5 * 1024 * 1024, Megabyte = 1024 * 1024;

    public void OnVersionFinished(VersionStatus vs, VersionData vData)
    {
        switch (vs)
        {
            case VersionStatus.Start:
                loadPanel?.StartProgress(Language.GetValue("Resource_02"));
                break;
            case VersionStatus.PrepareDownload:
                var isSmall = vData.mAllDownloadBytes is > 0 and <= SmallDownload;
                loadPanel?.SetResume(Language.GetValue(isSmall ? "Resource_04" : "Resource_05"));
                _ShowNetTip(vData);
                break;
            case VersionStatus.Success or VersionStatus.Warning:
                isVersion = true;
                versionManager.Reset();
                Util.ClearMemory();
                break;
            case VersionStatus.Unzip:
                loadPanel?.SetProgress(1, vData.mResume);
                break;
            case VersionStatus.Update:
                loadPanel?.SetProgress(vData.mDownloadPercent, Format("Resource_09", TwoDigits(vData.mDownloadPercent * 100)));
                break;
            case VersionStatus.ObbUnzipping:
                loadPanel?.SetProgress(vData.mDownloadPercent, Language.GetValue("LoadingPrompt_00"));
                break;
            case VersionStatus.Failed_Unzip or VersionStatus.Failed_Version_Timeout:
            case VersionStatus.Failed_PathInfoNotFound or VersionStatus.Failed_Download:
                _ShowQuitTip((int)vs, $"{vData.mResume}(ErrorCode:{(int)vs})");
                break;
            case VersionStatus.Failed:
                // The servers of this machine don't start without space.
                _ShowQuitTip((int)vs, Language.GetValue(VersionManager.HasSpace ? "Resource_10" : $"ErrorList_{ErrorCode.DiskFull:D}"));
                break;
            case VersionStatus.ObbUnzippFailed:
                _ShowQuitTip((int)vs, Language.GetValue("LoadingError_01"));
                break;
            case VersionStatus.Error:
                _ShowQuitTip((int)vs, Language.GetValue("Resource_06"));
                break;
            case VersionStatus.Maintainace:
                _ShowQuitTip((int)vs, vData.mResume);
                break;
        }
    }

    /// <summary>Asks before downloading over a metered connection.</summary>
    public void _ShowNetTip(VersionData vData)
    {
        if (Device.Reachability != Reachability.Carrier)
        {
            vData.ExecuteCallback();
            return;
        }
        var question = Format("Resource_08", vData.mDownloadFilesCount, TwoDigits(vData.mAllDownloadBytes / Megabyte));
        PopupMessageUI.ShowBuildinFrame(question, Language.GetValue("Popup_01"), vData.ExecuteCallback);
    }

    /// <summary>Closing the message restarts the version check.</summary>
    public void _ShowQuitTip(int status, string _strTip)
    {
        Asset.StopAllDownload();
        PopupMessageUI.ShowBuildinFrame(_strTip, Language.GetValue("Popup_01"), () =>
        {
            EngineLog.Info("restart VersionManager");
            versionManager.Reset();
            versionManager.Initialize();
        });
    }

    private static string Format(string key, params object?[] values) =>
        string.Format(CultureInfo.InvariantCulture, Language.GetValue(key), values);

    private static string TwoDigits(float value) => value.ToString("F2", CultureInfo.InvariantCulture);
}
