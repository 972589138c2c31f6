// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json.Linq;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// A result page of the client's own, shown with the lobby's "RoomBattleEnd" as its data. In play the scripts' views show the result
/// instead; each runs its own ending, so never open both for one battle.
/// </summary>
public abstract class ResultPage(string template) : HudPage(UIType.PopUp, UIMode.DoNothing, UICollider.Normal, template)
{
    protected const string NoGoldTip = "TangledResult_MaxTips";

    protected JObject para { get; private set; } = [];
    protected JToken Result => para["result"] ?? new JObject();
    protected int winCamp => (int?)Result["WinCamp"] ?? 0;

    /// <summary>The players' entries, in the server's order.</summary>
    public IEnumerable<JToken> balanceList => Result["Balance"]?.OfType<JObject>() ?? [];

    protected IEnumerable<JToken> Awards => para["awards"]?.TakeWhile(award => award is JObject) ?? [];

    protected string Duration
    {
        get
        {
            var time = TimeSpan.FromSeconds((int?)Result["CombatDur"] ?? 0);
            return $"{time.Minutes}:{time.Seconds}";
        }
    }

    public override void Awake(SceneObject go) => para = data as JObject ?? [];

    public virtual void ReturnBattleHall(SceneObject go) => ResultUIMgr.Leave(playsAgain: false);

    internal static string ItemSprite(JToken award) => "Item_" + ItemCfgMgr.instance.GetConfig(award["id"].AsInt)?.ImgId;

    protected void OnClick(string path, Action<SceneObject> handler) => UiEvents.Of(Child(path)).Click.Add(handler);

    protected T AddRow<T>(string template, string list) where T : Component
    {
        var row = Child(template).Clone(Child(list));
        row.SetActive(true);
        return row.Get<T>()!;
    }
}
