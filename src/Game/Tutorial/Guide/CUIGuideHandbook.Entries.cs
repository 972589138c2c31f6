using Vyr.Content;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Tutorial;

// The selected entry: a hand that works a picture of keys and mouse, or a mode's picture.
public sealed partial class CUIGuideHandbook
{
    /// <summary>The loading picture before the first mode's.</summary>
    private const int ModePictures = 25;

    private const int Explanation = 0;
    private const int ButtonIntro = 10;

    // The hands' places in the picture, and their wrists' turns.
    public Vector3 shootPos = new(280, -141, 0);
    public Vector3 autoShootPos = new(280, -141, 0);
    public Vector3 movePos = new(-392, -166, 0);
    public Vector3 rollPos = new(165, -176, 0);
    public Vector3 reloadPos = new(213, -173, 0);
    public Vector3 skillPos = new(334, -86, 0);
    public Vector3 grenadePos = new(183, -122, 0);
    public Vector3 moveRotation = new(-1, 180, 16);
    public Vector3 rightRotation = new(0, 0, 17);

    public string handupImgStr = GuideAnimationMgr.handupImgStr;

    // Only scripts use these.
    public string handdownImgStr = GuideAnimationMgr.handdownImgStr;
    public uint guideTypeCount = 5;
    public Label? guideLanguageTitle;

    /// <summary>The frame around the selected row.</summary>
    public SceneObject selObj = null!;

    public SceneObject guideTitleObj = null!;
    public Label guideLanguageContent = null!;
    public SceneObject guideImg = null!;
    public SceneObject guideModeImg = null!;
    public Label guideModeContent = null!;

    public SceneObject leftObj = null!, rightObj = null!;
    public SceneObject leftBgObj = null!, rightBgObj = null!;
    public SceneObject leftTitle = null!, rightTitle = null!;
    public Label leftTips = null!, rightTips = null!;
    public Sprite leftBg = null!, rightBg = null!;
    public Animator? leftAnimation, rightAnimation;

    /// <summary>Names the button that one of the lines leads to.</summary>
    public SceneObject btnIntroObj = null!;

    public Label btnIntro = null!;
    public SceneObject btnLineRoll = null!, btnLineReload = null!, btnLineSkill = null!, btnLineGrenade = null!;

    public GuideTypeEnum nowGuideType { get; private set; }

    /// <summary>The hand that works the selected control: the left one moves, the right one does all else.</summary>
    private Hand HandInUse => nowGuideType == GuideTypeEnum.Move
        ? new(leftObj, leftBgObj, leftBg, leftTitle, leftTips, leftAnimation)
        : new(rightObj, rightBgObj, rightBg, rightTitle, rightTips, rightAnimation);

    public void ShowAnimation(GuideTypeEnum type, SceneObject row)
    {
        if (leftAnimation == null || rightAnimation == null)
            return;
        Select(guideTypeDic, row);
        nowGuideType = type;
        KeyText.Set(guideLanguageContent, TextOf(Explanation));
        if (LineToButton(type) is { } line)
            ShowButtonIntro(line);

        var hand = HandInUse;
        KeyText.Set(hand.Tips, "");
        if (PoseOf(type) is { } pose)
            hand.Take(pose);
        hand.Show(type, handupImgStr);
    }

    public void ShowModeGuide(GuideModeEnum mode, SceneObject row)
    {
        Select(guideModeDic, row);
        var picture = $"Textures/UI/Loading_{ModePictures + (int)mode}";
        guideModeImg.Get<TextureWidget>()!.Picture = Asset.Load<Texture>(picture, dontDestroy: true);
        KeyText.Set(guideModeContent, Language.GetValue($"GuideHandbook_{mode}0"));
    }

    public void ShowTips(GuideHandOperateType phase) => KeyText.Set(HandInUse.Tips, TextOf((int)phase));

    public void SelItemInit(SceneObject row)
    {
        leftObj.SetActive(false);
        rightObj.SetActive(false);
        leftTitle.SetActive(false);
        rightTitle.SetActive(false);
        selObj.SetParent(row, keepWorld: false);
        selObj.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
        selObj.SetActive(true);
        BtnIntroActive();
    }

    public void BtnIntroActive()
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[btnIntroObj, btnLineRoll, btnLineReload, btnLineSkill, btnLineGrenade])
            part.SetActive(false);
    }

    /// <summary>Where the hand works the control in the picture of keys and mouse.</summary>
    private Pose? PoseOf(GuideTypeEnum type) => type switch
    {
        GuideTypeEnum.AutoShoot => new(autoShootPos, new(129, 39, 0), rightRotation),
        GuideTypeEnum.Shoot or GuideTypeEnum.SniperShoot => new(shootPos, new(122, 31, 0), rightRotation),
        GuideTypeEnum.Move => new(movePos, Vector3.Zero, moveRotation),
        GuideTypeEnum.Roll => new(rollPos, new(124, 29, 0), rightRotation),
        GuideTypeEnum.Reload => new(reloadPos, new(121, 36, 0), rightRotation),
        GuideTypeEnum.Grenade => new(grenadePos, new(123, 33, 0), rightRotation),
        GuideTypeEnum.Skill => new(skillPos, new(23.1f, 42, 0), rightRotation),
        _ => null,
    };

    private SceneObject? LineToButton(GuideTypeEnum type) => type switch
    {
        GuideTypeEnum.Roll => btnLineRoll,
        GuideTypeEnum.Reload => btnLineReload,
        GuideTypeEnum.Grenade => btnLineGrenade,
        GuideTypeEnum.Skill => btnLineSkill,
        _ => null,
    };

    /// <summary>Of the selected control. The numbers between the two constants are the phases of its demonstration.</summary>
    private string TextOf(int number) => Language.GetValue($"GuideHandbook_{nowGuideType}{number}");

    private void Select(Dictionary<uint, SceneObject> rows, SceneObject selected)
    {
        foreach (var row in rows.Values)
            row.Get<GuideTypeItem>()!.itemContent.Color = ColorOf(row == selected);
        SelItemInit(selected);
    }

    private void ShowButtonIntro(SceneObject line)
    {
        line.SetActive(true);
        btnIntroObj.SetActive(true);
        btnIntro.Text = TextOf(ButtonIntro);
    }

    private readonly record struct Pose(Vector3 Figure, Vector3 Wrist, Vector3 WristEuler);

    private readonly record struct Hand(
        SceneObject Figure, SceneObject Wrist, Sprite Picture, SceneObject Caption, Label Tips, Animator? Animator)
    {
        public void Take(Pose pose)
        {
            Figure.LocalPosition = pose.Figure;
            Wrist.LocalPosition = pose.Wrist;
            Wrist.LocalEuler = pose.WristEuler;
        }

        public void Show(GuideTypeEnum type, string picture)
        {
            Figure.SetActive(true);
            Caption.SetActive(true);
            Picture.SpriteName = picture;
            Animator?.SetInt("GuideType", (int)type);
        }
    }
}
