using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// The base of the HUD's pages. What a page subscribes to in <see cref="Active"/> is dropped when it hides or is shown again,
/// and its subscriptions to the local fighter move along when that fighter is replaced.
/// </summary>
public abstract class HudPage : CUIPage
{
    private readonly Subscriptions subscriptions = new(), heroSubscriptions = new();

    protected HudPage(UIType type, UIMode mode, UICollider collider, string template) : base(type, mode, collider) =>
        uiPath = "UIs/GamePlayUI/" + template;

    protected static BattleHero? LocalHero => BattleDataMgr.instance?.BattleHero;

    public override void Active()
    {
        base.Active();
        Unsubscribe();
    }

    public override void Hide()
    {
        base.Hide();
        Unsubscribe();
    }

    protected SceneObject Child(string path) =>
        gameObject?.Find(path) ?? throw new InvalidOperationException($"{uiPath} has no child '{path}'");

    protected T Child<T>(string path) where T : Component =>
        Child(path).Get<T>() ?? throw new InvalidOperationException($"{uiPath} has no {typeof(T).Name} on '{path}'");

    protected void Write(string path, string? text) => Child<Label>(path).Text = text ?? "";

    protected void Translate(string path, string key) => Write(path, Language.GetValue(key));

    protected void Listen<TCall>(Listeners<TCall> signal, TCall listener) where TCall : Delegate => subscriptions.Add(signal, listener);

    protected void OnHide(Action removal) => subscriptions.OnClear(removal);

    protected void ListenToFrames(Action update)
    {
        if (CUIRoot.instance is not { } root)
            return;
        root.OnUpdate += update;
        OnHide(() => root.OnUpdate -= update);
    }

    /// <summary>Calls <see cref="registerHeroRelated"/> now, and again for each fighter that replaces the local one.</summary>
    protected void FollowHero()
    {
        if (BattleDataMgr.instance is not { } battle)
            return;
        Listen(battle.ChangeHeroTrigger, handleChangeHero);
        if (battle.BattleHero is { } hero)
            registerHeroRelated(hero);
    }

    protected void ListenToHero<TCall>(Listeners<TCall> signal, TCall listener) where TCall : Delegate =>
        heroSubscriptions.Add(signal, listener);

    /// <summary>A page that calls <see cref="FollowHero"/> subscribes to the fighter here, with <see cref="ListenToHero"/>.</summary>
    protected virtual void registerHeroRelated(BattleHero hero) { }

    protected virtual void handleChangeHero(BattleHero? preHero)
    {
        heroSubscriptions.Clear();
        if (LocalHero is { } hero)
            registerHeroRelated(hero);
    }

    private void Unsubscribe()
    {
        subscriptions.Clear();
        heroSubscriptions.Clear();
    }
}
