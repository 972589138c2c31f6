using Vyr.Desktop;

namespace Vyr.Tests;

/// <summary>The keys of bomb, mecha, talents, chat and scoreboard.</summary>
public sealed class ModeKeyTests
{
    private const int LastTeam = 801013, Bomb = 801043, FreeForAll = 801101, AtlasPod = 890012;

    [Fact]
    public void TheCarrierPlantsWithKeysStillHeld()
    {
        using var desk = new Desk(mapRow: Bomb, people: 2);
        desk.Play("timeout 1\nwait Explosive/UnUse\npress F\nwait 0.2");
        Assert.False(Desk.Hero.IsActionSkill);

        desk.Place(16, 13);
        desk.Play("timeout 1\nwait Explosive/Use\nhold W+MouseLeft\nwait 0.1\npress F\nwait 3.5");

        Assert.Equal(E_RoomBombStatus.Put, WholeGame.Battle.roomBombData!.Status);
        desk.Play("timeout 1\nwait no Explosive/Use\nrelease W\nhold S\nwait 0.1");
        Assert.True(Desk.Hero.IsMoving);
    }

    [Fact]
    public void TheCarrierDropsTheBomb()
    {
        using var desk = new Desk(mapRow: Bomb, people: 2);

        desk.Play("timeout 1\nwait Explosive/Discard\npress X\nwait no Explosive/Discard");

        Assert.Equal(E_RoomBombStatus.Idle, WholeGame.Battle.roomBombData!.Status);
    }

    [Fact]
    public void DefusingIsOfferedOnlyWhereTheBombLies()
    {
        using var desk = new Desk(mapRow: Bomb, people: 2);
        var bomb = WholeGame.Battle.roomBombData!;
        bomb.BombCamp = 2;
        bomb.position = new(16, 0, -15);
        bomb.Status = E_RoomBombStatus.Put;

        desk.Place(16, 13);
        desk.Play("timeout 1\nwait 0.2\nwait Pincers/UnUse");
        desk.Place(16, -15);
        desk.Play("timeout 1\nwait Pincers/Use");
    }

    [Fact]
    public void TheMechaHasTheSameKeysAndGivesThemBack()
    {
        using var desk = new Desk();
        desk.Place(-12, 0);
        desk.Room.Triggers.Drop(AtlasPod, desk.Fighter.Position);

        desk.Play("timeout 5\nwait RideMechaBtn\npress F\nwait UI_MechaJoyStick\nwait no UI_JoyStick\nwait 1");
        AssertKeysWork(desk, "UI_Weapon/MechaGunItemRender");

        desk.Play("timeout 5\nwait DiscardMechaBtn\npress X\nwait UI_JoyStick\nwait no UI_MechaJoyStick\nwait 1");
        AssertKeysWork(desk, "UI_Weapon/GunItemRender");
    }

    [Fact]
    public void NumberKeysChooseATalent()
    {
        using var desk = new Desk(mapRow: FreeForAll, people: 2);
        desk.Room.Triggers.Drop(desk.Room.Map.IoItem, desk.Fighter.Position, exp: 400);

        desk.Play("timeout 5\nwait Talent2\npress 2\nwait 0.5");

        Assert.Equal(2, Assert.Single(desk.Requests.OfType<InChoiceGrowAltTalent>()).talentIndex);
    }

    [Fact]
    public void EnterChatsAndTabShowsTheScoresWithoutStoppingTheFeet()
    {
        using var desk = new Desk();

        desk.Play("""
            timeout 2
            press Enter
            wait 0.1
            type "wasd"
            press Enter
            wait fight
            hold W+Tab
            wait 0.3
            """);

        Assert.Contains("wasd", Situation.Find<CUIOperatePanel>("ChatInfo/Panel/Content")!.Get<Label>()!.Text);
        Assert.True(Situation.PageOf<CUIBattleStats>()!.isActived && Desk.Hero.IsMoving);
        desk.Play("release Tab\nwait 0.1");
        Assert.False(Situation.PageOf<CUIBattleStats>()!.isActived);
    }

    [Fact]
    public void EmojisAndTheChannelAreChosenBetweenWords()
    {
        using var desk = new Desk();

        desk.Play("""
            timeout 2
            press Enter
            wait 0.1
            type "hi |bolt|"
            click Emojis/Emoji
            click ChatBtnPanel/Channel
            wait 0.1
            type " go"
            press Enter
            wait fight
            """);

        var line = Situation.Find<CUIOperatePanel>("ChatInfo/Panel/Content")!.Get<Label>()!;
        Assert.Contains("hi |bolt||smile| go", line.Text);
        Assert.Equal("|smile|".Length, line.Font!.SymbolLengthAt(line.Text, line.Text.IndexOf("|smile|")));
    }

    /// <summary>Also right after a quick chat, whose button cools down.</summary>
    [Fact]
    public void WhatIsTypedAfterEnterCastsNothing()
    {
        using var desk = new Desk(people: 2);
        desk.Play("timeout 2\nclick TeamInfoBtn\nclick TeamInfoSelectList/Item\nwait fight");
        for (var line = 0; line < 2; line++)
            desk.Play("press Enter\nwait 0.1\ntype \"geq\"\npress Q\npress E\npress Enter\nwait fight");

        Assert.Equal(0, desk.Casts);
        Assert.Contains("geq", Situation.Find<CUIOperatePanel>("ChatInfo/Panel/Content")!.Get<Label>()!.Text);
        desk.Play("hold Tab\nwait 0.3");
        Assert.True(Situation.PageOf<CUIBattleStats>()!.isActived);
    }

    [Theory, InlineData(WholeGame.TeamBattle), InlineData(LastTeam)]
    public void ADeathBesideAMechaLeavesNoRideButtonBehind(int mapRow)
    {
        using var desk = new Desk(mapRow: mapRow, people: 2);
        desk.Place(-12, 0);
        desk.Room.Triggers.Drop(AtlasPod, desk.Fighter.Position);
        desk.Play("timeout 5\nwait RideMechaBtn");
        desk.Kill();
        desk.Play("wait dead\nwait 0.2");
        var framesSeen = 0;
        desk.Game.AfterFrame += () => framesSeen += CUIJoyStickPanel.instance?.m_RideMechaBtn.Object.ActiveInTree == true ? 1 : 0;
        desk.Play("timeout 20\nwait fight\nwait 0.5");
        Assert.Equal(0, framesSeen);
    }

    private static void AssertKeysWork(Desk desk, string gunItem)
    {
        var start = Desk.Position;
        desk.Requests.Clear();
        desk.Play($"timeout 1\nwait {gunItem}\nhold W 0.3\npress MouseLeft\nwait 0.4\npress Q\nwait 1\npress R\nwait 0.1");
        Assert.Equal(1, desk.Shots);
        Assert.Equal(1, desk.Casts);
        Assert.True(Desk.Hero.IsReloading);
        Assert.True(Vector3.Distance(start, Desk.Position) > 0.5f);
    }
}
