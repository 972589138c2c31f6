using Vyr.Battle.Weapons;

namespace Vyr.Battle.Actors;

/// <summary>A participant in a battle, with their current fighter and the grenades that they carry.</summary>
public partial class OtherPlayer
{
    public uint lv;
    public uint iconId;
    public string playerName = "";

    /// <summary>Raised when the grenade in hand changes.</summary>
    public readonly OnVoidHandler CurrentItemChangeTrigger = new();

    /// <summary>The player's id in room messages.</summary>
    public uint matchId;

    /// <summary>In the order in which they were first seen.</summary>
    public List<GrenadeData> bombs { get; } = [];

    public BattleCharacterBase? CurrentHero { get; set; }

    /// <summary>The player's id on the lobby server.</summary>
    public virtual string fightId { get; set; } = "";

    /// <summary>The grenade in hand; 0 or less for none.</summary>
    public int CurrentBombEffectId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            CurrentItemChangeTrigger.Raise();
        }
    }

    public GrenadeData? CurrentBombInfo => GetBombInfo(CurrentBombEffectId);

    public GrenadeData? GetBombInfo(int bombConfigId)
    {
        if (bombConfigId <= 0)
            return null;
        foreach (var bomb in bombs)
            if (bomb.BombConfigId == bombConfigId)
                return bomb;
        return null;
    }

    public void SetBombInfo(int bombConfigId, int carried, int remained)
    {
        if (bombConfigId < 1)
        {
            Log.Write(LogLevel.ERROR, "Cannot find bomb config id {0}!", bombConfigId);
            CurrentBombEffectId = bombConfigId;
            return;
        }
        if (GetBombInfo(bombConfigId) is { } bomb)
        {
            bomb.carried = carried;
            bomb.remained = remained;
        }
        else
        {
            AddBomb(bombConfigId, carried, remained);
        }
        TakeInHand(bombConfigId, remained);
    }

    public void SetBombRemained(int bombConfigId, int remained)
    {
        if (GetBombInfo(bombConfigId) is { } bomb)
            bomb.remained = remained;
        else
            AddBomb(bombConfigId, remained, remained);
        TakeInHand(bombConfigId, remained);
    }

    public void AddBombRemained(int bombConfigId, int delta)
    {
        var bomb = GetBombInfo(bombConfigId);
        if (bomb != null)
            bomb.remained += delta;
        else
            AddBomb(bombConfigId, delta, delta);
        TakeInHand(bombConfigId, bomb?.remained ?? delta);
    }

    public void ClearAllItems()
    {
        bombs.Clear();
        CurrentBombEffectId = 0;
    }

    private void TakeInHand(int bombConfigId, int remained)
    {
        if (remained >= 1)
            CurrentBombEffectId = bombConfigId;
    }

    private void AddBomb(int bombConfigId, int carried, int remained)
    {
        if (GrenadeData.Create((uint)bombConfigId, bombConfigId, carried, remained) is not { } bomb)
            return;
        bomb.Owner = this;
        bombs.Add(bomb);
    }
}
