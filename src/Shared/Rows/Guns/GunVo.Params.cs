namespace Vyr.Tables;

/// <summary>A gun's attributes by code: the value at level 1, and what each further level adds.</summary>
public partial class GunVo
{
    private static readonly GunParams<GunVo> Base = new();
    private static readonly GunParams<GunVo> Plus = new("Inc");

    public object this[int id]
    {
        get => getterParam(id);
        set => setterParam(id, value);
    }

    public object this[int id, bool isPlus]
    {
        get => isPlus ? getterPlusParam(id) : getterParam(id);
        set
        {
            if (isPlus)
                setterPlusParam(id, value);
            else
                setterParam(id, value);
        }
    }

    /// <summary>For the battle, which asks often and allocates nothing.</summary>
    public float GetParam(E_GunParamID id, bool isPlus = false) => (isPlus ? Plus : Base).Get(this, id);

    public object getterParam(int id) => Base.Get(this, id);
    public object getterPlusParam(int id) => Plus.Get(this, id);
    public void setterParam(int id, object setValue) => Base.Set(this, id, setValue);
    public void setterPlusParam(int id, object setValue) => Plus.Set(this, id, setValue);
}
