namespace Vyr.Tables;

/// <summary>The attributes of an NPC's gun by code, as a player's gun has them.</summary>
public partial class NpcWeaponsVo
{
    private static readonly GunParams<NpcWeaponsVo> Base = new();

    public object this[int id]
    {
        get => getterParam(id);
        set => setterParam(id, value);
    }

    public float GetParam(E_GunParamID id) => Base.Get(this, id);

    public object getterParam(int id) => Base.Get(this, id);
    public void setterParam(int id, object setValue) => Base.Set(this, id, setValue);
}
