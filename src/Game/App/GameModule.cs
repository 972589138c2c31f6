using System.Runtime.CompilerServices;
using Vyr.Battle.Flow;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>Registers the game with the engine, and gives the lower folders what they need of the upper ones, when the assembly loads.</summary>
internal static class GameModule
{
#pragma warning disable CA2255 // A step in the start-up would come too late for tools and tests.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Register()
    {
        SceneLayer.Define();
        ComponentNames.Add(typeof(GameModule).Assembly);
        BuiltInShaders.Add(typeof(GameModule).Assembly);
        IBattleScreen.Current = new BattleScreen();
        MyCoroutine.Home = static () => GameRoot.Instance?.Object;
    }
}
