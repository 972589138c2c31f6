using System.Globalization;
using System.Reflection;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;
using Vyr.Tutorial;

namespace Vyr.App;

/// <summary>A class, enumeration or callback type as scripts find it: in a module ("" is the global one) under a name.</summary>
internal readonly record struct ScriptType(string Module, string Name, Type Type, bool IsLazy = false);

/// <summary>
/// Everything that scripts may access, in binding order. The client's own classes are listed by name; an unknown name fails the start-up.
/// </summary>
internal static class ScriptTypes
{
    private const string Own = """
        LuaUnit QuorBehaviour QuorPanel PanelManager LuaHelper Language GuideM GuideUI SDKManager LuaScriptsInitManager SystemSettings
        DrawPlanePolygon InAppWeb WebViewUI E_SocketChannel Util EngineUtil PopupM LoadingUI ParticleSystemEvent GameSettingManager Gray
        GliskUtils QuorFramegLisk NetController GridTools Csv GameTime PopupMessageUI PopupPanelUI GoogleTranslationModule TransformSetup
        ServerData WeaponType FightMode BindingCtr Model ItemData Player GunData Weapon BaseObject Hero SkillData Character
        SkillEffectData TalentData FriendData CirclegLisk CUIOperatePanel BattleRoomDataCtrl BattleRoomData BattleDataMgr CUIGuideHandbook
        ResultUIMgr SymbolInput SymbolLabel NewbieUnitTest NewbieScene TrainingCampUnit EffectsStatusCtr UIAudioManager CameraTransformCtr
        RemouldItemData RemouldPageData UpdateScript CSingleton<SystemSettings> FSMBase OtherPlayer NewbieSceneLoader NScene
        LobbyCommand MaskCircle GuideTypeEnum GoodsType RisingGoods ItemType BattleMode HeadFrameUnlock friendRelationStatus
        LobbyLimits KeyCap KeyText BattleCommand
        """;

    /// <summary>Each table is bound with its row class and its base. Other tables are hidden from scripts.</summary>
    private const string Tables = """
        GlobalVar Gun Item Hero GunEffect PrefabShape Shop Box Level Map MapLimit Goods2 Talent SkillEffect Guide Skill Skin HeroSkill
        BrawlMap GroupFeatsLv GroupRole GroupRankReward Remould PartAttr UiModelEffect GameHelper AbilityScore Performance PrefabEffect
        LuckDraw RankInfo RankSeason RankSeasonReward Honorreport HonorLv HonorAccumulateReduce Achievement Task BoxDrop Active
        SensitiveWord SignIn AccSignIn VipLevel RankReward ScoreExchangePk Rule FightReward LvBox Recharge RankingList OnlineBox
        HeroSkinExchange HeadFrame Country NpcHero RemouldCompose Relationship MailInfo LanguageConfig
        """;

    private static readonly Type[] Toolkit =
    [
        typeof(Tween), typeof(TweenScale), typeof(TweenPosition), typeof(TweenRotation), typeof(TweenColor), typeof(TweenAlpha),
        typeof(UiCamera), typeof(UiRoot), typeof(UiRect), typeof(Widget),
        typeof(Label), typeof(Toggle), typeof(BasicSprite), typeof(TextureWidget),
        typeof(Sprite), typeof(ProgressBar), typeof(Slider), typeof(ScrollBar), typeof(Grid), typeof(Table), typeof(WrapContent),
        typeof(InputField), typeof(ScrollView), typeof(DragScrollView), typeof(CenterOnClick), typeof(Panel), typeof(SpringPanel),
        typeof(Button), typeof(ButtonColor), typeof(PopupList), typeof(UiEvents), typeof(SpinByDrag), typeof(UiTheme),
    ];

    private static readonly Type[] EngineTypes =
    [
        typeof(EngineObject), typeof(SceneObject), typeof(Component), typeof(Template),
        typeof(Material), typeof(Light), typeof(LightType), typeof(Camera),
        typeof(ClearMode), typeof(AudioSource), typeof(AudioClip), typeof(Physics), typeof(Collider), typeof(Clock), typeof(Texture),
        typeof(Shader), typeof(Renderer), typeof(SkinnedRenderer), typeof(WebTransfer), typeof(Screen), typeof(Bundle),
        typeof(ParticleSystem), typeof(Animator), typeof(StateInfo), typeof(Input), typeof(Key), typeof(Quality), typeof(Atmosphere),
        typeof(Preferences), typeof(Reachability), typeof(Scene), typeof(Bounds), typeof(Rect), typeof(Host), typeof(ClipWrap),
    ];

    /// <summary>Rarely used, so each is bound lazily when a script first names it.</summary>
    private static readonly Type[] LateEngineTypes =
    [
        typeof(MeshRenderer), typeof(BoxCollider), typeof(MeshCollider), typeof(SphereCollider), typeof(CapsuleCollider),
        typeof(CharacterController), typeof(AnimationClip), typeof(AnimatorController), typeof(RenderTexture), typeof(RigidBody),
        typeof(ClipPlayer), typeof(PlayedClip),
    ];

    /// <summary>The element types of the lists that scripts filter and sort.</summary>
    private const string Items = "RemouldPageData HeroSkillVo Model.BrawlInfo BoxDropVo TalentVo SkillEffectData ActiveVo RuleVo";
    private static readonly Type[] PlainItems =
        [typeof(SceneObject), typeof(JObject), typeof(JToken), typeof(Action), typeof(Vector3), typeof(string)];

    /// <summary>
    /// Delegate types that scripts construct from their functions. Where a class declares none of that name, the plain type is used.
    /// </summary>
    private static readonly (string Module, string Name, Type Plain)[] Makers =
    [
        ("EngineUtil", "Callback", typeof(Action<SceneObject>)),
        ("GuideM", "DragCB", typeof(GuideM.DragCB)), ("GuideM", "PosCB", typeof(GuideM.PosCB)),
        ("GuideM", "ClickCB", typeof(GuideM.ClickCB)),
        ("GuideUI", "DragCB", typeof(GuideUI.DragCB)), ("GuideUI", "ClickCB", typeof(GuideUI.ClickCB)),
        ("NAgent", "OnVoidHandler", typeof(Action)), ("NAgent", "OnVoidHandler_string", typeof(Action<string>)),
        ("NAgent", "OnVoidHandler_bool", typeof(Action<bool>)), ("NAgent", "OnVoidHandler_float", typeof(Action<float>)),
        ("NAgent", "OnVoidHandler_AgentAction", typeof(Action<AgentAction>)),
        ("NAgent", "OnVoidHandler_NAgent_Agent_AgentAction", typeof(Action<Agent, AgentAction>)),
        ("NAgent", "OnVoidHandler_ServerCharacterInput", typeof(Action<ServerCharacterInput>)),
        ("NAgent", "OnVoidHandler_SkillEffectData", typeof(Action<SkillEffectData>)),
        ("NAgent", "OnVoidHandler_SkillData", typeof(Action<SkillData>)),
        ("NAgent", "OnVoidHandler_BattleHero", typeof(Action<BattleHero>)),
        ("NAgent", "OnVoidHandler_MapEntity", typeof(Action<MapEntity>)), ("NAgent", "OnVoidHandler_OutError", typeof(Action<OutError>)),
        ("InAppWeb", "CloseCallback", typeof(Action)), ("InAppWeb", "OnLoadCompleteCallback", typeof(Action)),
        ("WebViewUI", "OnCloseFrameCallback", typeof(Action)),
        ("PopupM", "Callback", typeof(Action)), ("PopupM", "ShowCallback", typeof(Action<SceneObject>)),
        ("NetController", "OnConnected", typeof(Action)), ("NetController", "OnReturnLogin", typeof(Action)),
    ];

    private static readonly ILookup<string, Type> GameTypes =
        typeof(ScriptTypes).Assembly.GetTypes().Concat(typeof(IConfigManager).Assembly.GetTypes())
            .Where(type => !type.IsNested).ToLookup(type => type.Name);

    public static IEnumerable<ScriptType> List() =>
    [
        .. Words(Own).SelectMany(name => Named("", name)),
        .. Of("", Toolkit),
        .. Words(Tables).SelectMany(table => Named("", table + "CfgMgr").Concat(Named("", table + "Vo"))),
        .. Words(Tables).SelectMany(table =>
            Find("", table + "CfgMgr")?.BaseType is { IsGenericType: true } template ? Of("", template) : []),
        .. Of("", typeof(EngineLog)),

        .. Of("System", typeof(DateTime), typeof(TimeSpan)),
        .. Of("System.Globalization", typeof(CultureInfo)),
        .. Of("System.Collections.Generic", [.. ItemTypes().Select(item => typeof(List<>).MakeGenericType(item))]),
        .. Of("System", [.. ItemTypes().Prepend(typeof(int)).SelectMany(CallbacksOver)]),
        .. Of("System", typeof(Action), typeof(Action<object>), typeof(Action<bool>), typeof(Action<NetController.State>)),
        .. Of("System.ComponentModel", typeof(System.ComponentModel.AsyncCompletedEventHandler),
            typeof(System.ComponentModel.ProgressChangedEventHandler), typeof(System.ComponentModel.PropertyChangedEventHandler)),

        .. Of("Engine", EngineTypes),
        .. MakersOf("Engine.Scene", typeof(Scene)),
        .. MakersOf("EngineLog", typeof(EngineLog)),
        .. Named("MyCoroutine", "Proxy"),
        .. Named("SystemSettings", "SystemSettingData"),
        .. Of("Newtonsoft.Json.Linq",
            typeof(JToken), typeof(JContainer), typeof(JObject), typeof(JArray), typeof(JProperty), typeof(JValue)),
        .. Named("gLisk", "EaseType"),
        .. Named("gLisk", "LoopType"),
        .. Named("Model", "BrawlInfo"),
        .. Named("BattleRoomData", "SeatData"),
        .. Named("BattleRoomData", "PlayerData"),
        .. Named("NetController", "State"),
        .. Named("NetController", "RoomStatus"),
        .. Named("NetController", "E_KickOutErrorCode"),
        .. Named("ServerData", "E_ServerStatus"),
        .. Of("Label", typeof(TextEffect)),
        .. Of("Widget", typeof(Pivot)),
        .. Of("UiRect", typeof(Anchor)),
        .. Named("Ferrow.UI", "CUIPage"),
        .. Makers.Select(maker => new ScriptType(maker.Module, maker.Name,
            Find(maker.Module, maker.Name) is { } own && own.IsSubclassOf(typeof(Delegate)) ? own : maker.Plain)),
        .. Toolkit.SelectMany(type => MakersOf(type.Name, type)),
        .. Of("Engine", LateEngineTypes).Select(type => type with { IsLazy = true }),
    ];

    private static string[] Words(string list) => list.Split((char[])[' ', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries);

    private static IEnumerable<Type> ItemTypes() =>
        Words(Items).Select(name => name.Split('.')).Select(path => Require(path.Length > 1 ? path[0] : "", path[^1])).Concat(PlainItems);

    private static IEnumerable<Type> CallbacksOver(Type item) =>
        ((Type[])[typeof(Predicate<>), typeof(Action<>), typeof(Comparison<>)]).Select(callback => callback.MakeGenericType(item));

    /// <summary>
    /// A delegate constructor for each signal, event and callback that a class declares: "PressCallback" for its "Press".
    /// </summary>
    private static IEnumerable<ScriptType> MakersOf(string module, Type owner)
    {
        const BindingFlags Declared = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        foreach (var member in owner.GetMembers(Declared))
        {
            if (CallbackOf(member) is { } callback)
                yield return new ScriptType(module, member.Name + "Callback", callback);
        }
    }

    private static Type? CallbackOf(MemberInfo member) => member switch
    {
        EventInfo notice => notice.EventHandlerType,
        PropertyInfo { PropertyType: var type } when type.IsSubclassOf(typeof(Delegate)) => type,
        PropertyInfo { PropertyType.BaseType: { IsGenericType: true } signal }
            when signal.GetGenericTypeDefinition() == typeof(Listeners<>) => signal.GetGenericArguments()[0],
        _ => null,
    };

    private static IEnumerable<ScriptType> Of(string module, params Type[] types) =>
        types.Select(type => new ScriptType(module, NameOf(type), type));

    private static IEnumerable<ScriptType> Named(string module, string name) =>
        [new(module, NameOf(Require(module, name)), Require(module, name))];

    private static Type Require(string module, string name) =>
        Find(module, name) ?? throw new TypeLoadException($"Scripts are promised the type '{name}', which does not exist");

    /// <summary>A type nested in the class that the module is named after, or else a top-level one.</summary>
    private static Type? Find(string module, string name)
    {
        if (name == "CSingleton<SystemSettings>")
            return typeof(CSingleton<SystemSettings>);
        return GameTypes[module].FirstOrDefault()?.GetNestedType(name) ?? GameTypes[name].FirstOrDefault();
    }

    /// <summary>List&lt;string&gt; becomes "List_string".</summary>
    private static string NameOf(Type type)
    {
        if (!type.IsGenericType)
            return type == typeof(int) ? "int" : type == typeof(bool) ? "bool" : type == typeof(string) ? "string" : type.Name;
        return string.Join('_', type.GetGenericArguments().Select(NameOf).Prepend(type.Name.Split('`')[0]));
    }
}
