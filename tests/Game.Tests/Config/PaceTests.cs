using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>How soon play pays for things, computed from the real tables. The aims stand in content/Database/README.md.</summary>
public sealed class PaceTests
{
    private const float BattlesPerHour = 12, WinShare = 0.5f;
    private const int Gold = 1, Pearls = 2;

    private static readonly GameTables Goods = new(name => SourceTree.Table("Database/" + name).Text);
    private static readonly MatchTables Battles = new(Goods);

    [Fact]
    public void TheFirstHeroTakesAnHourAndTheOthersTwoToThree()
    {
        var player = new PlayerRecord { Level = 1 };
        var gold = (float)Goods.StartGold;
        List<float> hours = [];
        foreach (var offer in Goods.Shop.Values.Where(row => row.GoodsType == (int)GoodsType.Hero).OrderBy(row => row.Price))
        {
            var battles = 0;
            for (; gold < offer.Price; battles++)
            {
                gold += BattlePay(player.Level);
                Progress.AddExp(Battles, player, (int)WithLosses(RewardAt(player.Level).RewardExp));
            }
            gold -= offer.Price;
            hours.Add(battles / BattlesPerHour);
        }

        Assert.InRange(hours[0], 0.75f, 1.25f);
        Assert.All(hours.Skip(1), wait => Assert.InRange(wait, 2, 3));
    }

    [Fact]
    public void TwoBattlesPayForALevelOfAGunThatIsFelt()
    {
        var manual = Goods.Shop.Values.First(row =>
            row.PriceType == Gold && Goods.Items.GetValueOrDefault(row.GoodsId)?.ItemType == (int)ItemType.WeaponExpCard);
        var price = manual.Price * MathF.Ceiling((float)Goods.GunLevelExp / Goods.Items[manual.GoodsId].Para);

        Assert.InRange(price / BattlePay(level: 1), 1, 2);
        Assert.All(Goods.Guns.Values, gun => Assert.Equal(0.05f, gun.DamInc / gun.Dam, 0.002f));
    }

    [Fact]
    public void TwoEveningsPayForTheFirstOutfit()
    {
        const float HoursPerEvening = 1.5f, HuntShare = 0.5f, HuntsPerEvening = HoursPerEvening * BattlesPerHour * HuntShare;
        var price = Goods.Shop.Values.Where(row => row is { GoodsType: (int)GoodsType.Skin, PriceType: Pearls }).Min(row => row.Price);
        var pearls = Battles.BossRewards.First(row => row.FightScoreLv == 2).Stone;

        Assert.InRange((price - Goods.StartPearls) / (float)pearls / HuntsPerEvening, 1, 2);
    }

    [Theory, InlineData(1, 0), InlineData(10, 0.05f), InlineData(30, 0.5f)]
    public void AHuntPaysWhatItRisks(int level, float lossShare)
    {
        var grades = Battles.BossRewards.Where(row => row.MinLv == level).ToDictionary(row => row.FightScoreLv, row => row.Coin);
        var expected = (1 - lossShare) * grades[2] + lossShare * grades[4];

        Assert.InRange(expected / BattlePay(level), 1, 1.25f);
    }

    private static AgainstRewardVo RewardAt(int level) => Battles.BattleRewards.Last(row => row.PlayerLv <= level);

    private static float BattlePay(int level) => WithLosses(RewardAt(level).RewardCoin);

    private static float WithLosses(float reward) => reward * (WinShare + (1 - WinShare) * Payout.ConsolationPercent / 100);
}
