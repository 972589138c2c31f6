using Vyr.App;
using Vyr.Content;

namespace Vyr.Tutorial;

/// <summary>Starts a tutorial. Its set-up and its script live on an object that outlasts the change of scene.</summary>
public sealed class NewbieUnitTest : Component
{
    /// <summary>1 is the first tutorial; anything else the second.</summary>
    public static int newbieIndex { get; private set; }

    public static NewbieLaunch? launch { get => field.OrNull(); private set; }
    public static NewbieUnitTest? test { get => field.OrNull(); private set; }

    /// <summary>The object with the set-up.</summary>
    public static SceneObject? parent { get => field.OrNull(); private set; }

    /// <summary>Its child, which plays the script.</summary>
    public static SceneObject? go { get => field.OrNull(); private set; }

    public static bool IsFirstTutorial => newbieIndex == 1;

    /// <summary>From any scene, a tutorial included. During a change of scene it waits for the end.</summary>
    public static void Load(int index) => NScene.WhenIdle(() => Launch(index));

    public void StartTest() => Load(newbieIndex);

    private static void Launch(int index)
    {
        if (parent != null)
            EngineExtends.Destroy(parent);
        newbieIndex = index;
        parent = Asset.Instantiate("Battle/NewbieLaunch", null, dontDestroy: true);
        parent?.SurvivesSceneLoads = true;
        launch = parent?.Get<NewbieLaunch>();
        go = Asset.Instantiate(IsFirstTutorial ? "Battle/NewbieBehaviour" : "Battle/Newbie2Behaviour", parent, dontDestroy: true);
        test = parent?.Add<NewbieUnitTest>();
        NScene.LoadAnew<NewbieScene>();
    }
}

/// <summary>Map and seats of the two tutorials. Seat 0 is the player's; in the second, seats 1 and 2 are the opponents.</summary>
public sealed class NewbieLaunch : Component
{
    public int mapID;
    public List<int> heroIdList = [];

    /// <summary>The seats that the player takes, one after the other.</summary>
    public List<int> ownerIndex = [];

    public int mapID2;
    public List<int> heroIdList2 = [];
    public List<int> ownerIndex2 = [];
}
