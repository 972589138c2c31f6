namespace Showcase.Scenes;

public sealed class LobbyFirstPage : IShowcaseScene
{
    public string About => "What the player sees first in the lobby, with a made-up account";

    public void Open()
    {
        Scene.Load("Main");
        GameScripts.Start();
        GameScripts.Run("""
            local account = { player = { iconId = 300000, playerName = "Ann", lv = 12, exp = 250, gold = 12480, stone = 320, headFrame = 1 }, heroes = {}, applyListDatas = { Count = 1 } }
            for id, row in pairs(HeroCfgMgr.instance.ItemTableLuaTable) do
              if row.HeroType == 1 then account.heroes[id] = { HasObtained = true, configData = row, usedSkinId = row.DefaultSkin } end
            end
            account.player.selectedHero = account.heroes[300000]
            Model = { instance = function() return account end }
            function MsgM.ask(name, answered) answered() end
            LobbyPage:open()
            LobbyPage:nextHero(1)
            """);
    }
}
