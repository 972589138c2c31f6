using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>An announcer: shows its queue of kill titles one at a time, each with its call and flourish.</summary>
public sealed class CUIShowTimer : Component
{
    private const string Narrator = "Audios/SoundEffect/Narrator/CombatVoice_";
    private const float WordScale = 0.8f;

    private static readonly Dictionary<TitleWordEnum, string> titleWorldSound = new()
    {
        [TitleWordEnum.FirstBlood] = Narrator + "FirstBlood",
        [TitleWordEnum.Double] = Narrator + "DoubleKill",
        [TitleWordEnum.Triple] = Narrator + "TribleKill",
        [TitleWordEnum.Quadra] = Narrator + "QuadraKill",
        [TitleWordEnum.Penta] = Narrator + "PentaKill",
        [TitleWordEnum.KillingSpree] = Narrator + "KillingSpree",
        [TitleWordEnum.Rampage] = Narrator + "Rampage",
        [TitleWordEnum.Unstoppable] = Narrator + "Unstoppable",
        [TitleWordEnum.Dominating] = Narrator + "Dominating",
        [TitleWordEnum.GodLike] = Narrator + "Godlike",
        [TitleWordEnum.Legendary] = Narrator + "Legendary",
        [TitleWordEnum.ShutDown] = Narrator + "Shutdown",
    };

    public SceneObject mParentObj = null!;
    public Sprite wordSprite = null!;
    public Sprite? killerIcon, killerCountry, victimIcon, victimCountry;
    public Label? killerName, victimName;

    /// <summary>Seconds per title, and how many of them it spends fading.</summary>
    public float interval = 2, fadeOutTime = 1;

    private readonly Queue<TitleShowInfo> showList = [];
    private TitleShowInfo? currentPlayItem_;
    private TweenAlpha? tweenAlpha;
    private float beginTime_;

    protected override void WhenCreated() => mParentObj.Get<UiRect>()!.Alpha = 0;

    protected override void EachFrame()
    {
        if (currentPlayItem_ == null)
            return;
        beginTime_ += Clock.FrameTime;
        if (beginTime_ >= interval)
            playNextItem();
        else if (beginTime_ >= interval - fadeOutTime)
            fadeOutItem();
    }

    public void AddToShow(TitleShowInfo item)
    {
        if (item.titleWordEnum == TitleWordEnum.None)
            return;
        showList.Enqueue(item);
        if (currentPlayItem_ == null)
            playNextItem();
    }

    private void fadeOutItem() => tweenAlpha ??= TweenAlpha.Start(mParentObj, 0, fadeOutTime);

    private void playNextItem()
    {
        tweenAlpha?.Enabled = false;
        tweenAlpha = null;
        beginTime_ = 0;
        var hasNext = showList.TryDequeue(out currentPlayItem_);
        mParentObj.Get<UiRect>()!.Alpha = hasNext ? 1 : 0;
        if (currentPlayItem_ is not { } item)
            return;

        SetUIByData(item.Killer, item.killerIsEnemy, killerName, killerCountry, killerIcon);
        SetUIByData(item.Victim, item.victimIsEnemy, victimName, victimCountry, victimIcon);
        wordSprite.SpriteName = $"title_word_{(int)item.titleWordEnum}";
        wordSprite.MakePixelPerfect();
        wordSprite.Object.LocalScale = new(WordScale);
        Get<PlayTween>()?.Play();
        if (!titleWorldSound.TryGetValue(item.titleWordEnum, out var voice))
            return;
        if (BattleDataMgr.instance?.BattleHero?.agent.OrNull() is { } hero)
            BattleAudioManager.Instance?.SoundPlay(voice, hero.Position, 1);
        BattleUIEffectManager.Play(ResBattleUIEffectConst.BattleUIEffectEnum.titleWorld, wordSprite.Object);
    }

    private static void SetUIByData(StatsCharacterBase? stats, bool isEnemy, Label? name, Sprite? flag, Sprite? head)
    {
        if (stats == null)
            return;
        if (HudText.HeroIcon(stats) is { } icon)
            head?.SpriteName = "Head_" + icon;
        name?.Text = HudText.CampTag(isEnemy) + HudText.Name(stats.playerName) + HudText.End;
        flag?.SpriteName = $"Country_{stats.countryImgId}";
    }
}
