/*
 * Checks the arithmetic behind fighter and gun attributes: health, magazine size, movement speed
 * and armour. Base values, additions and percentages are set directly or through the indexers that
 * scripts use, and the final figures are read back. Fighters, and guns changed by script, are
 * given a call to RefreshProperties before their results are read.
 */
using static Vyr.Battle.FuncParamType;

namespace Vyr.Tests;

public sealed class AttributeTests : BattleWorld
{
    /// <summary>
    /// The sum is start plus addition, raised by the percentage: 1000 and 80 with 12 percent make
    /// 1209.6, rounded to 1210. Halves go to the even number, so 101.5 becomes 102 and 1.5 becomes
    /// 2.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0.5f, 100)] // 100.5: a half goes to the even neighbour
    [InlineData(100, 0, 1.5f, 102)]
    [InlineData(1000, 80, 12, 1210)]
    [InlineData(3, 0, -50, 2)]
    public void FullHealthIsRounded(float start, float plus, float ratio, int health)
    {
        var fighter = new Character(1, default, null) { HpBase = start, HpBasePlus = plus, HpRatioPlus = ratio };
        fighter.RefreshProperties();
        Assert.Equal(health, fighter.CHp);
    }

    /// <summary>
    /// The same sum and rounding apply: 37.5 becomes 38, but 34.5 becomes 34. A result below zero
    /// ends at 0, which matters because the size is unsigned.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 25, 38)]
    [InlineData(30, 0, 15, 34)]
    [InlineData(30, 6, 0, 36)]
    [InlineData(30, -40, 0, 0)]
    public void AMagazineIsRounded(float start, float plus, float ratio, uint bullets)
    {
        var gun = new GunData(1, new()) { BoxMagazineBase = start, BoxMagazineBasePlus = plus, BoxMagazineRatioPlus = ratio, level = 1 };
        Assert.Equal(bullets, gun.Magazine);
    }

    [Fact]
    public void ScriptsReadAndWriteByCode()
    {
        var fighter = new Character(1, default, null);
        fighter[E_CharacterParmID.Def, PARAM1] = 50f;
        fighter[E_CharacterParmID.Def, PARAM3] = 10.0;
        fighter[E_CharacterParmID.Crit, PARAM2] = 9f;
        fighter[(E_CharacterParmID)20005] = 9f;
        fighter.RefreshProperties();
        // Def is 50 raised by 10 percent, given once as a float and once as a double. Writes to
        // the second part of Crit and to the code 20005 are dropped without an error and read back
        // as 0.
        Assert.Equal([55f, 50f, 0, 0, 0, 0f], new[]
        {
            fighter[E_CharacterParmID.Def], fighter[E_CharacterParmID.Def, PARAM1], fighter[E_CharacterParmID.Crit, PARAM2],
            fighter[(E_CharacterParmID)20005], fighter[E_CharacterParmID.Def, PARAM4], fighter[E_CharacterParmID.Crit],
        });

        var gun = GunData.Create(5, RailGun, 1)!;
        gun[E_GunParamID.Dam, PARAM2] = 2f;
        gun.RefreshProperties();
        Assert.Equal([40f, 30u, 0], new[] { gun[E_GunParamID.Dam], gun[E_GunParamID.BoxMagazine], gun[(E_GunParamID)10010] });
    }

    /// <summary>The limit of the table is in units of a fiftieth; without one it is 8.</summary>
    [Theory]
    [InlineData("MAX_MOVESPEED|300", 12, 0.5f, 6, 3)]
    [InlineData("MAX_MOVESPEED|300", -1, 1, 0, 0)]
    [InlineData("OTHER|1", 12, 1, 8, 8)]
    public void SpeedHasLimitsAndFactors(string limit, float speed, float aiming, float stored, float top)
    {
        GlobalVarCfgMgr.instance.With("k,v_string", limit);
        var fighter = new ServerCharacter { CSpd = 4 };
        var told = new List<float>();
        fighter.MaxMoveSpeedTrigger.Add(told.Add);
        fighter.CSpd = speed;
        fighter.FireReduceRatio = aiming;
        Assert.Equal((stored, top), (fighter.CSpd, fighter.MaxMoveSpeed));
        // The listener was added before the changes, so its last value must already include the
        // aiming factor.
        Assert.Equal(top, told[^1]);
    }

    [Fact]
    public void ArmourTakesItsShare() => Assert.Equal(0.375f, new ServerCharacter { CDef = 100 }.DamageReduceRatio);
}
