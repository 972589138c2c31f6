using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>
/// One battle for each of a hundred moments at which the room's link, the lobby's or both break. The player then only confirms dialogs
/// and logs in. That must lead back into a battle that still runs, later into the lobby, and to exactly one payout.
/// </summary>
public sealed class CutLinks : Strain
{
    private const int ShortRoundMs = 6000;

    /// <summary>The share of a stretch that each next cut advances by. The golden ratio spreads any number of cuts evenly.</summary>
    private const double Spread = 0.618034;

    private int frame;
    private int rejoins;

    private enum Stretch { Entering, Fighting, Result }

    [Flags]
    private enum Links { Room = 1, Lobby = 2, Both = Room | Lobby }

    private static bool IsFighting =>
        BattleDataMgr.instance is { IsLocalInitSucceeded: true } && !NScene.IsHanding() && RakNetManager.instance.connectedStatus;

    protected override IEnumerable<string> Apply()
    {
        var cuts = Count ?? 100;
        var account = Model.instance().userId;
        Game.AfterFrame += () => frame++;
        RoundMs = ShortRoundMs;
        var borders = MeasureStretches();
        for (var cut = 0; cut < cuts; cut++)
        {
            var stretch = (Stretch)(cut % 3);
            var links = (Links)(1 + cut / 3 % 3);
            var (start, end) = (borders[(int)stretch], borders[(int)stretch + 1]);
            var atFrame = start + (int)((end - start) * (cut / 3 * Spread % 1));
            var before = ReadAccount(account);
            try
            {
                PlayWithCut(atFrame, links);
                var after = ReadAccount(account);
                Require(after.Battles == before.Battles + 1, $"The player was paid {after.Battles - before.Battles} times");
                Require(after.Gold > before.Gold, "The payout holds no gold");
                var shownGold = Model.instance().player!.gold;
                Require(shownGold == after.Gold, $"The client shows {shownGold} gold, the account has {after.Gold}");
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"Cut {cut + 1} ({links}, {stretch}, frame {atFrame}): {error.Message}", error);
            }
            if (cut % 25 == 24)
                yield return $"{cut + 1} cuts";
        }
        yield return $"{cuts} cuts: {rejoins} times back in the running battle, always in the lobby afterwards and paid once";
    }

    /// <summary>The frames at which an undisturbed battle is ordered, begins, ends, and has shown its result for a while.</summary>
    private int[] MeasureStretches()
    {
        const int ResultFrames = 40, LastRoundFrames = 3;
        frame = 0;
        Game.StartBattle();
        var fightFrame = frame;
        Game.Until(() => Room == null);
        var endFrame = frame;
        LeaveResult();
        return [1, fightFrame, endFrame - LastRoundFrames, endFrame + ResultFrames];
    }

    private void PlayWithCut(int atFrame, Links links)
    {
        frame = 0;
        RoundMs = ShortRoundMs;
        Game.OpenRoom();
        Game.Until(() => frame >= atFrame);
        if (links.HasFlag(Links.Room))
            Game.Link.Cut();
        if (links.HasFlag(Links.Lobby))
            Game.Wires.CutAll();

        // Half of the battles that are about to end do so while the player is away; the others wait for the return.
        if (Room is { } room && (room.RoundTimeMs < ShortRoundMs / 2 || atFrame % 2 == 0))
        {
            RoundMs = null;
            Game.Run(1);
            if (Room != null)
            {
                RecoverUntil(() => IsFighting && room.Fighters[0].Client?.Stage == ClientStage.Playing, "in the battle");
                rejoins++;
            }
            RoundMs = ShortRoundMs;
        }
        RecoverUntil(() => Room == null && WholeGame.IsInLobby, "in the lobby");

        // A late notice or a second payout would come now.
        Game.Run(5);
        RecoverUntil(() => WholeGame.IsInLobby, "in the lobby");
    }

    private void RecoverUntil(Func<bool> isSo, string where)
    {
        const double PatienceSeconds = 55;
        for (var end = Clock.PreciseRealTime + PatienceSeconds; WholeGame.Dialog != null || !isSo(); Game.Frame())
        {
            Require(
                Clock.PreciseRealTime < end,
                $"The player is not {where} after {PatienceSeconds} s. Scene: {NScene.GetCurrentScene()}, dialog: {WholeGame.Dialog}");
            if (WholeGame.Dialog != null)
                ConfirmDialog();
            else if (WholeGame.IsAtLogin)
                Game.LogIn();
            else if (Room == null)
                ClickThroughResult();
        }
    }

    /// <summary>Another may lie beneath, or the dialog may go by itself.</summary>
    private void ConfirmDialog()
    {
        Game.Run(1);
        var caption = Language.GetValue("Popup_01");
        if (WholeGame.Dialog != null)
            Game.Press(caption);
    }

    private (int Battles, int Gold) ReadAccount(uint account) => Game.Servers.Lobby.WithAccounts(store =>
    {
        var record = store.PlayerOf(account)!;
        return (record.Battles, record.MoneyOf(GoodsType.Gold));
    });
}
