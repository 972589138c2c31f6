using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Weapons;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The screen on which a new player chooses a name and a first hero. The hero can be turned and clicked.</summary>
public sealed class CreateRole : SingleWindow<CreateRole>
{
    public SceneObject startBtn = null!, backBtn = null!, randomBtn = null!;
    public SceneObject modelPrant = null!, gridObj = null!, playerItem = null!, chooseObj = null!;
    public Label startBtnLab = null!, nameLab = null!, introLab = null!;
    public Label? title;
    public InputField inputName = null!;

    private readonly Dictionary<SceneObject, HeroVo> objByHeroConfig = [];
    private readonly Dictionary<int, SceneObject> idByModel = [];
    private SceneObject? heroModel, currentBtnObj;
    private string modelAction = "";
    private int currentHeroId;

    public static void ShowFrame()
    {
        if (instance.IsAlive())
        {
            instance.Object.SetActive(true);
            return;
        }
        if (Asset.Instantiate("UIs/CreatPlayer/CreatPlayerUI", UI.Root) is { } screen)
            screen.SetLayer(SceneLayer.UI);
    }

    protected override void WhenStarted()
    {
        if (instance != this)
            return;
        StartShowAnimation();
        UiEvents.Of(startBtn).Click.Add(OnStartClick);
        UiEvents.Of(backBtn).Click.Add(_ => GoBack());
        UiEvents.Of(randomBtn).Click.Add(OnRandomNameClick);
        inputName.Submitted.Add(_ => OnStartClick(startBtn));
        startBtnLab.Text = Language.GetValue("BattleRoom_07");
        if (title != null)
            title.Text = Language.GetValue("Lobby_ChooseHero");
        inputName.Hint = Language.GetValue("LoginUI_01");
        inputName.Changed.Add(ShowNextStep);
        ShowNextStep(inputName.Value);
        InitAllHero();
    }

    /// <summary>The accent marks what to do next: the empty name, and only then the button.</summary>
    private void ShowNextStep(string name)
    {
        var hasName = name != "";
        startBtn.Get<Sprite>()!.SpriteName = hasName ? "Button" : "ButtonQuiet";
        startBtnLab.Color = hasName ? UiTheme.DarkText : UiTheme.QuietText;
        inputName.Object.Find("Wanted")?.SetActive(!hasName);
    }

    protected override void EachFrame()
    {
        // Whoever clicks a hero while typing, or stays after all, goes on typing.
        var wasClicked = Input.FindFinger(Finger.Mouse) is { WentDown: true } && UiCamera.Selected?.GetInParents<CreateRole>() == this;
        if (wasClicked || Input.WentDown(Key.Escape))
            inputName.IsSelected = true;
        if (Input.WentDown(Key.Escape))
            GoBack();
    }

    // Heroes to choose from

    public void InitAllHero()
    {
        foreach (var piece in (GlobalVarCfgMgr.instance.GetConfig("INIT_HEROS")?.VString ?? "").Split(','))
        {
            if (!int.TryParse(piece, out var id) || HeroCfgMgr.instance.GetConfig(id) is not { } hero)
                continue;
            var row = GridTools.GetNewItemObj(null, gridObj, playerItem)!;
            row.Find("Name")!.Get<Label>()!.Text = hero.Name;
            EngineUtil.Load("Textures/Player/Player_" + hero.Icon, row.Find("Image")!.Get<TextureWidget>()!);
            UiEvents.Of(row).Click.Add(OnHeroItemClick);
            objByHeroConfig.Add(row, hero);
        }
        gridObj.Get<Grid>()?.Reposition();
        if (objByHeroConfig.Count > 0)
            OnHeroItemClick(objByHeroConfig.Keys.First());
    }

    public void OnHeroItemClick(SceneObject ob)
    {
        if (ob == currentBtnObj || !objByHeroConfig.TryGetValue(ob, out var hero))
            return;
        currentBtnObj = ob;
        currentHeroId = hero.Id;
        nameLab.Text = hero.Name;
        introLab.Text = hero.Intro;
        chooseObj.SetParent(ob);
        chooseObj.LocalPosition = Vector3.Zero;
        chooseObj.SetActive(true);
        InitHeroModel(hero.ShapeId);
    }

    // The hero on show

    public void InitHeroModel(int shapeId)
    {
        heroModel?.SetActive(false);
        if (!idByModel.TryGetValue(shapeId, out heroModel))
        {
            if (ShapeName(shapeId) is not { } name || Asset.Instantiate($"UIs/Players/{name}_D", modelPrant) is not { } model)
                return;
            heroModel = idByModel[shapeId] = model;
            EngineUtil.SetLayer(model, SceneLayer.UI);
            model.Add<SpinByDrag>();
            var area = model.GetOrAdd<TouchArea>();
            area.Size = new(1.1f, 1.95f);
            area.Center = new(0, 0.95f);
            InitGunModel(model);
        }
        heroModel.SetActive(true);
        PlayAnim(modelAction + "_UI_Idle");
    }

    private static string? ShapeName(int id)
    {
        if (PrefabShapeCfgMgr.instance.GetConfig(id) is { } shape)
            return shape.PrefabName;
        EngineLog.Info($"prefab_shape 表中无 {id} 的配置信息");
        return null;
    }

    /// <summary>Every new player starts with the same gun.</summary>
    public void InitGunModel(SceneObject _mModel)
    {
        UiEvents.Of(_mModel).Click.Add(OnHeroModelClick);
        var given = GlobalVarCfgMgr.instance.GetConfig("INIT_GUNS")?.VString;
        if (!int.TryParse(given, out var id) || GunCfgMgr.instance.GetConfig(id) is not { } gun)
        {
            EngineLog.Info($"没有找到ID为{given}的默认枪械！");
            return;
        }
        if (GunEffectCfgMgr.instance.GetConfig(gun.GunEffectId) is not { } look)
        {
            EngineLog.Info($"gun_effect 表中无 {gun.GunEffectId} 的配置信息");
            return;
        }
        modelAction = GunData.Create((uint)id, gun.Id, 1)?.ActionAnimationPrex ?? "";
        if (ShapeName(look.PrefabId) is not { } name || _mModel.Get<TransformSetup>()?.rightHandHook is not { } hand)
            return;
        var pose = ReadPose(look.RotationForui);
        hand.LocalPosition = new(pose[1], pose[2], pose[3]);
        hand.LocalEuler = new(pose[4], pose[5], pose[6]);
        if (Asset.Instantiate($"UIs/Weapons/{name}_D", hand) is not { } model)
            return;
        EngineUtil.SetLayer(model, SceneLayer.UI);
        model.LocalPosition = Vector3.Zero;
        model.LocalScale = Vector3.One;
        model.LocalEuler = new(-90, 0, 0);
    }

    /// <summary>The hand's position and Euler angles, from index 1 on; missing values are zero.</summary>
    private static float[] ReadPose(string? text)
    {
        var pose = new float[7];
        try
        {
            if (!string.IsNullOrEmpty(text) && JToken.Parse(text) is JArray array)
                for (var i = 0; i < Math.Min(array.Count, pose.Length); i++)
                    pose[i] = (float)array[i];
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or InvalidCastException)
        {
            EngineLog.Warn($"'{text}' is no pose of a hand");
        }
        return pose;
    }

    public void PlayAnim(string animName)
    {
        if (heroModel?.Get<TransformSetup>()?.animator is not { } animator)
            return;
        animator.Play(animName);
        if (animName.Contains("_UI_Leisure"))
            StartRoutine(SetSpinWithMouseStatus(animName, animator));
    }

    /// <summary>The hero cannot be turned or clicked while its flourish plays.</summary>
    public IEnumerator SetSpinWithMouseStatus(string animName, Animator amintor)
    {
        // Captured now: another hero may be on show when the clip ends.
        var area = heroModel!.Get<TouchArea>()!;
        area.Enabled = false;
        yield return new WaitSeconds(0.5f);
        while (amintor.IsActiveAndEnabled && amintor.CurrentState().Name == animName)
            yield return new WaitSeconds(0.1f);
        area.Enabled = true;
    }

    public void OnHeroModelClick(SceneObject ob) => PlayAnim(modelAction + "_UI_Leisure");

    // The name

    public void OnRandomNameClick(SceneObject ob) => inputName.Value = SystemNameCfgMgr.instance.RandomName(Rand.Range(0, 2));

    public void OnStartClick(SceneObject ob)
    {
        if (inputName.Value == "")
        {
            PopupM.ShowMessageDialog(Language.GetValue("LoginUI_01"));
            return;
        }
        if (NetController.Instance is not { isConnected: true })
            return;
        LoadingUI.Show();
        var account = Model.instance();
        var serverId = Model.selectedServer?.id ?? 0;
        NetController.SendPackage(Opcode.CreateRole, null, null, E_SocketChannel.GameLogic,
            account.userId, account.sessionKey, serverId, inputName.Value, currentHeroId);
    }

    // Opening and closing

    /// <summary>Lets a player who used the wrong account return to the login.</summary>
    private static void GoBack()
    {
        var logOut = Language.GetValue("Setting_LogOut");
        var question = Language.GetValue("Setting_LogOutAsk");
        PopupM.ShowBoolDialog(logOut, question, logOut, Language.GetValue("Popup_02"), () => NetController.Instance?.SignOut(), null);
    }

    public void StartShowAnimation() => GliskUtils.PopupFrame(Object, Object, null, nameof(OnShow), null, null);
    public void StartEndAnimation() => GliskUtils.PopupFrameEnd(Object, Object, null, nameof(OnEnd), null, null);

    /// <summary>A hero is preselected, so the name field gets the focus.</summary>
    public void OnShow() => inputName.IsSelected = true;
    public void OnEnd() => SceneObject.Destroy(Object);
}
