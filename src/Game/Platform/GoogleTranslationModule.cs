// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;
using Vyr.App;
using Vyr.Tables;

namespace Vyr.Sdk;

/// <summary>Translates chat through a web service. Scripts get its raw response, or an empty text and the error.</summary>
public sealed class GoogleTranslationModule : Component
{
    private static readonly KeyValuePair<string, string>[] Headers = [new("User-Agent", "Mozilla/5.0"), new("Accept-Charset", "UTF-8")];

    private static GoogleTranslationModule? instance_;

    public static GoogleTranslationModule instance =>
        instance_.IsAlive() ? instance_ : instance_ = new SceneObject(nameof(GoogleTranslationModule)).Add<GoogleTranslationModule>();

    /// <summary>Into the player's own language.</summary>
    public void Translate(string text, ScriptFunction? fun) => Translate(text, Language.GetLangShortName(), fun);

    public void Translate(string text, string targetLan, ScriptFunction? fun) => StartRoutine(Ask(text, targetLan, fun));

    private static IEnumerator Ask(string text, string language, ScriptFunction? fun)
    {
        var url = $"{Platform.GetKitSettings().translator}/translate_a/single?client=gtx&sl=auto&tl={language}&dt=t&q={Uri.EscapeDataString(text)}";
        using var answer = new WebTransfer(url, null, Headers);
        yield return answer;
        if (answer.Error != "")
        {
            EngineLog.Warn("Nobody translates: " + answer.Error);
            fun?.Call("", answer.Error);
            yield break;
        }
        fun?.Call(answer.Text);
        EngineLog.Info("Got Translation from google:" + answer.Text);
    }
}
