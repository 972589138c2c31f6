using Vyr.Content;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Tutorial;

// The selected entry: a hand that works a picture of keys and mouse, or a mode's picture.
public sealed partial class CUIGuideHandbook
{
    /// <summary>The loading picture before the first mode's.</summary>
    private const int ModePictures = 25;

    private static readonly Vector3 shootPos = new(280, -141, 0);
    private static readonly Vector3 autoShootPos = shootPos;
    private static readonly Vector3 movePos = new(-392, -166, 0);
    private static readonly Vector3 rollPos = new(165, -176, 0);
    private static readonly Vector3 reloadPos = new(213, -173, 0);
    private static readonly Vector3 skillPos = new(334, -86, 0);
    private static readonly Vector3 grenadePos = new(183, -122, 0);
    private static readonly Vector3 moveRotation = new(-1, 180, 16);
    private static readonly Vector3 rightRotation = new(0, 0, 17);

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

    public void ShowAnimation(GuideTypeEnum type, SceneObject row)
    {
        if (leftAnimation == null || rightAnimation == null) return;
        Select(guideTypeDic, row);
        nowGuideType = type;
        KeyText.Set(leftTips, "");
        KeyText.Set(rightTips, "");
        KeyText.Set(guideLanguageContent, TextOf(0));
        if (type == GuideTypeEnum.Move)
        {
            leftObj.LocalPosition = movePos;
            leftBgObj.LocalEuler = moveRotation;
            ShowHand(leftObj, leftTitle, leftBg, leftAnimation);
            return;
        }
        switch (type)
        {
            case GuideTypeEnum.AutoShoot: PlaceRightHand(autoShootPos, new(129, 39, 0)); break;
            case GuideTypeEnum.Shoot or GuideTypeEnum.SniperShoot: PlaceRightHand(shootPos, new(122, 31, 0)); break;
            case GuideTypeEnum.Roll: PlaceRightHand(rollPos, new(124, 29, 0), btnLineRoll); break;
            case GuideTypeEnum.Reload: PlaceRightHand(reloadPos, new(121, 36, 0), btnLineReload); break;
            case GuideTypeEnum.Grenade: PlaceRightHand(grenadePos, new(123, 33, 0), btnLineGrenade); break;
            case GuideTypeEnum.Skill: PlaceRightHand(skillPos, new(23.1f, 42, 0), btnLineSkill); break;
        }
        ShowHand(rightObj, rightTitle, rightBg, rightAnimation);
    }

    public void ShowModeGuide(GuideModeEnum mode, SceneObject row)
    {
        Select(guideModeDic, row);
        var picture = $"Textures/UI/Loading_{ModePictures + (int)mode}";
        guideModeImg.Get<TextureWidget>()!.Picture = Asset.Load<Texture>(picture, dontDestroy: true);
        KeyText.Set(guideModeContent, Language.GetValue($"GuideHandbook_{mode}0"));
    }

    public void ShowTips(GuideHandOperateType phase) =>
        KeyText.Set(nowGuideType == GuideTypeEnum.Move ? leftTips : rightTips, TextOf((int)phase));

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

    /// <summary>Of the selected control: 0 is its explanation, 1 to 6 are the phases, 10 names its button.</summary>
    private string TextOf(int number) => Language.GetValue($"GuideHandbook_{nowGuideType}{number}");

    private void Select(Dictionary<uint, SceneObject> rows, SceneObject selected)
    {
        foreach (var row in rows.Values) row.Get<GuideTypeItem>()!.itemContent.Color = ColorOf(row == selected);
        SelItemInit(selected);
    }

    private void PlaceRightHand(Vector3 position, Vector3 handOffset, SceneObject? lineToButton = null)
    {
        rightObj.LocalPosition = position;
        rightBgObj.LocalPosition = handOffset;
        rightBgObj.LocalEuler = rightRotation;
        if (lineToButton == null) return;
        lineToButton.SetActive(true);
        btnIntroObj.SetActive(true);
        btnIntro.Text = TextOf(10);
    }

    private void ShowHand(SceneObject figure, SceneObject caption, Sprite hand, Animator animator)
    {
        figure.SetActive(true);
        caption.SetActive(true);
        hand.SpriteName = GuideAnimationMgr.handupImgStr;
        animator.SetInt("GuideType", (int)nowGuideType);
    }
}
