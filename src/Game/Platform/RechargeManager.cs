// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Sdk;

/// <summary>Observes purchases for analytics SDKs. This build has none that listens.</summary>
public static class RechargeManager
{
    private const string BuyStone = "BuyStone";

    public static void Init()
    {
        MsgM.RegisterDoneHook(BuyStone, nameof(RechargeManager), GetBuyStoneData);
        EngineLog.Info(nameof(RechargeManager) + " 初始化完成");
    }

    public static void Clear() => MsgM.RemoveDoneHook(BuyStone, GetBuyStoneData);

    public static void GetBuyStoneData(string _cmd, JObject? _data) { }
}
