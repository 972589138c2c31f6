using Vyr.Battle.Actors;
using Vyr.Protocol;
using Vyr.Rendering;

namespace Vyr.Battle.Flow;

/// <summary>A mecha is a fighter of its own, which takes its driver's place under the same unit id.</summary>
public sealed partial class BattleDataMgr
{
    public void RideMechaHandler(OutHeroInfo data)
    {
        if (BattleHero is not { } driver || CreateMecha(driver, data) is not BattleHero mecha)
            return;
        BattleHero = mecha;
        mecha.InitModel();
        FollowWithCamera(mecha);
        ChangeHeroEvent(driver);
        driver.RecycleModel();
    }

    public void ChangeHeroEvent(BattleHero hero) => ChangeHeroTrigger.Raise(hero);

    private void onCharacterRideMecha(OutDriveMecha data)
    {
        if (!mapEntities.ContainsKey(data.triggerId))
            Log.Write(LogLevel.ERROR, "Can not find server entity id {0}!", data.triggerId);
        else if (IsLocal(data.playerId))
        {
            GiveInput(BattleHero, CHARACTER_ACTION.ACTION_RIDEMECHA);
            RideMechaHandler(data.heroInfo);
        }
        else if (FindRemote(data.playerId) is { } driver && CreateMecha(driver, data.heroInfo) is { } mecha)
        {
            mapCharacters[data.playerId] = mecha;
            mecha.InitModel();
            GiveInput(driver, CHARACTER_ACTION.ACTION_RIDEMECHA);
            driver.RecycleModel();
        }
    }

    private void onCharacterDiscardMecha(OutDiscardMecha data)
    {
        if (IsLocal(data.playerId))
            LeaveLocalMecha(data.heroInfo);
        else if (FindRemote(data.playerId) is { } mecha)
            LeaveRemoteMecha(mecha, data);
    }

    private BattleCharacterBase? CreateMecha(BattleCharacterBase driver, OutHeroInfo data)
    {
        if (initHeroInfo(data, driver == BattleHero, driver.owner, 0) is not { } mecha)
            return null;
        mecha.campId = driver.campId;
        mecha.fightId = driver.fightId;
        mecha.unitId = driver.unitId;
        mecha.BattleExp = driver.BattleExp;
        mecha.BattleLevel = driver.BattleLevel;
        mecha.MechaDriver = driver;
        mecha.resetSkillStatus();
        return mecha;
    }

    private void LeaveLocalMecha(OutHeroInfo data)
    {
        if (BattleHero is not { MechaDriver: BattleHero driver } mecha)
            return;
        refreshHeroProperty(data, driver, true);
        driver.InitModel();
        FollowWithCamera(driver);
        BattleHero = driver;
        ReturnControlToDriver(mecha, driver);
        ChangeHeroEvent(mecha);
        GiveInput(mecha, CHARACTER_ACTION.ACTION_DISCARDMECHA);
    }

    private void LeaveRemoteMecha(BattleCharacterBase mecha, OutDiscardMecha data)
    {
        if (mecha.MechaDriver is not { } driver)
        {
            Log.Write(LogLevel.ERROR, "Can not find driver of mecha {0}!", data.playerId);
            return;
        }
        GiveInput(mecha, CHARACTER_ACTION.ACTION_DISCARDMECHA);
        refreshHeroProperty(data.heroInfo, driver, false);
        mapCharacters[data.playerId] = driver;
        driver.InitModel();
        ReturnControlToDriver(mecha, driver);
    }

    private static void ReturnControlToDriver(BattleCharacterBase mecha, BattleCharacterBase driver)
    {
        driver.BattleExp = mecha.BattleExp;
        if (driver.owner is not { } owner)
            return;
        owner.CurrentHero = driver;

        // A client that joined during the ride has given the grenades' skills to the mecha alone.
        foreach (var grenade in owner.bombs)
            grenade.commitData();
    }

    private static void FollowWithCamera(BattleHero hero) => GameCamera.Instance?.targetPlayer = hero.agent?.Object;
}
