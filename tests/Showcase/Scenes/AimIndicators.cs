namespace Showcase.Scenes;

/// <summary>The aim indicators and map helpers that no battle template uses, each with a fighter who aims up the screen.</summary>
public sealed class AimIndicators : IShowcaseScene
{
    private const float RowZ = 3, TargetZ = -5;
    private const float ThrowRange = 4;
    private const int Crate = 850001;

    private static readonly Vector3 Aim = -Mathx.Forward;
    private static readonly Color Pale = Color.Hex("E6F4FF");

    public string About => "spare aim indicators: weak-lock sector, fan, laser, shotgun, throw paths, range rings; a chart and an outline";

    private static SkinVo Outfit => SkinCfgMgr.instance[HeroCfgMgr.instance[300000]!.DefaultSkin]!;

    public void Open()
    {
        var hero = DrillYard.Open();
        hero.agent!.Object.Rotation = Mathx.LookRotation(Aim);
        ShowRangeRings(hero);
        ShowWeakLock(Shooter(10));
        ShowFan(Shooter(6.5f));
        ShowLaser(Shooter(3.5f));
        ShowThrow<IndicatorGrenade2>(Shooter(-5));
        ShowThrow<IndicatorParabola>(Shooter(-8));
        ShowShotgun(Shooter(-11.3f));
        ShowGivenThrow(hero);
        MapEntityFactory.CreateNetTrigger(1, Crate, new(-8, 0.2f, -4.6f), direction: 30);
        DrillYard.Solid("Wall", new(-5, 0, TargetZ), new(2.5f, 6, 0.6f), "3F8F93");
        DrawChart(new(-12, 0.1f, -4));
        DrawOutline(new(-5, 0.1f, TargetZ), new(3.2f, 0, 1.4f));
    }

    private static WeaponBase Shooter(float x)
    {
        var fighter = DrillYard.Remote(Outfit, DrillYard.Ours, new(x, 0, RowZ));
        fighter.agent!.Object.Rotation = Mathx.LookRotation(Aim);
        fighter.FireDir = Aim;
        fighter.DestAimDir = Aim * 0.6f;
        DrillYard.Tell(fighter, CHARACTER_ACTION.ACTION_LIFTUP, Aim);
        return fighter.AgentHumanCtrl!.WeaponComponent!.RightHandWeapon!;
    }

    private static void Enemy(float x)
    {
        var fighters = BattleDataMgr.instance!.mapCharacters;
        fighters[(uint)fighters.Count] = DrillYard.Remote(Outfit, DrillYard.Theirs, new(x, 0, TargetZ));
    }

    /// <summary>Inactive, so that its fields can be set before it builds its mesh.</summary>
    private static T New<T>() where T : Component, new()
    {
        var holder = new SceneObject(typeof(T).Name);
        holder.SetActive(false);
        return holder.Add<T>();
    }

    private static Material NewMaterial(string shader, Color tint)
    {
        var material = new Material(Shader.Find(shader));
        material.Set("_TintColor", tint);
        return material;
    }

    /// <summary>The sector shader with a fixed shape.</summary>
    private static Material FanMaterial(float radius, float radiansPerSection, Color tint)
    {
        var material = NewMaterial("Effects/Sector", tint);
        material.Set("_SectorParam", new Vector4(radius, radiansPerSection, 1, 0));
        return material;
    }

    /// <summary>Does what a weapon does for its indicator while its owner aims.</summary>
    private static void Attach(Indicator indicator, WeaponBase gun)
    {
        indicator.Init(gun);
        indicator.Show(true);
        gun.CallEvery(0, 0.02f, () =>
        {
            indicator.Object.SetPose(gun.ShootPos, Mathx.LookRotation(Aim));
            indicator.Detect(Aim);
        });
    }

    private static void ShowWeakLock(WeaponBase gun)
    {
        Enemy(gun.Owner!.Position.X + 1);
        var sector = New<SightguidSector>();
        sector.sections = 4;
        sector.material = NewMaterial("Effects/Sector", new(1, 0.8f, 0.2f, 3));
        Attach(sector, gun);
    }

    private static void ShowFan(WeaponBase gun)
    {
        var fan = New<IndicatorFan>();
        fan.sections = 7;
        fan.material = FanMaterial(radius: 6, radiansPerSection: 0.07f, Pale.WithAlpha(3));
        Attach(fan, gun);
    }

    /// <summary>The indicator only switches its object, which blinks here; the look is that of its children.</summary>
    private static void ShowShotgun(WeaponBase gun)
    {
        var spread = New<IndicatorShotgun>();
        foreach (var degrees in (float[])[-12, -4, 4, 12])
        {
            var pellet = new SceneObject("Pellet", spread.Object);
            FXRendererUtil.CreateLineRenderer(pellet, NewMaterial("Effects/AimLine", Pale), out var line, useWorldSpace: false);
            line.StartWidth = line.EndWidth = 0.1f;
            line.SetPoints([Vector3.Zero, MathLib.RotateVector(Mathx.Forward, degrees) * ThrowRange]);
        }
        Attach(spread, gun);
        gun.CallEvery(2, 2, () => spread.Show(!spread.IsShow));
    }

    /// <summary>A throw of a given speed, cut short in the air and continued by a straight arrow.</summary>
    private static void ShowGivenThrow(BattleHero hero)
    {
        var path = New<Parabola>();
        path.material = Assets.Find<Material>("Materials/Indicators/ThrowPath");
        path.sampleInterval = 0.02f;
        path.Object.SetActive(true);
        path.Spawn(new() { agent = hero.agent!, hook = CHARACTER_HOOK_TRANSFORM.RightHand });
        var direction = Mathx.Normalize(new Vector3(-1, 0, 1.6f));
        var end = path.Detect(direction, speed: 9, flyTime: 0.6f);
        var length = Vector3.Distance(hero.agent!.ChestPosition, end);
        path.InsertArrow(direction, end, ref length);
        path.BuildMesh(length);
    }

    private static void ShowLaser(WeaponBase gun)
    {
        Enemy(gun.Owner!.Position.X + 0.2f);
        var laser = New<IndicatorGun2>();
        FXRendererUtil.CreateLineRenderer(laser.Object, Assets.Find<Material>("Materials/Indicators/Laser"), out _, useWorldSpace: false);
        laser.pulseSpeed = 2;
        laser.maxWidth = 0.12f;
        laser.minWidth = 0.7f;
        Attach(laser, gun);
    }

    private static void ShowThrow<T>(WeaponBase gun) where T : ThrowIndicator, new()
    {
        var path = New<T>();
        path.material = Assets.Find<Material>("Materials/Indicators/ThrowPath");
        path.startColor = Pale.WithAlpha(0.3f);
        path.halfWidth = 0.12f;
        path.sampleInterval = 0.02f;
        Attach(path, gun);
    }

    private static void ShowRangeRings(BattleHero hero)
    {
        var rings = New<SkillRangeIndicator>();
        _ = new SceneObject("Outter", rings.Object);
        _ = new SceneObject("Inner", rings.Object);
        rings.material0 = NewMaterial("Effects/Disc", Pale.WithAlpha(0.7f));
        rings.material1 = FanMaterial(radius: 1, radiansPerSection: 1, Pale);
        rings.torusWidth0 = 0.1f;
        rings.torusWidth1 = 0.15f;
        rings.circlesWidth = 0.5f;
        rings.Object.Position = Mathx.Up * 0.1f;
        rings.Init(new() { agent = hero.agent!, direction = Aim * 0.8f, targetRange = ThrowRange, targetArea = 1 });
        rings.Detect();
    }

    /// <summary>A radar chart of five values, as scripts draw them.</summary>
    private static void DrawChart(Vector3 place)
    {
        float[] values = [2, 1.2f, 1.8f, 0.9f, 1.5f];
        var chart = new SceneObject("Chart") { Position = place, Euler = new(90, 0, 0) }.Add<DrawPlanePolygon>();
        var hub = Mathx.Right * 2;
        chart.vertex = [.. values.Select((value, i) => hub + Mathx.Euler(0, 0, 360f * i / values.Length).Rotate(Mathx.Up * value))];
    }

    /// <summary>A collider's outline, with an edge of each kind and a nail in each corner.</summary>
    private static void DrawOutline(Vector3 center, Vector3 size)
    {
        Vector3[] corners = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];
        for (var i = 0; i < corners.Length; i++)
        {
            var nail = Blocks.Add("Nail", center + corners[i] * size / 2, new(0.3f), Pale).Add<MapNail>();
            nail.index = (uint)i;
            var edge = new SceneObject("Edge").Add<MapLine>();
            edge.FromIndex = nail.index;
            edge.ToIndex = (uint)((i + 1) % corners.Length);
            edge.isShootPierce = i == 1;
            edge.isBombArea = i == 3;
            FXRendererUtil.CreateLineRenderer(edge.Object, NewMaterial("Effects/AimLine", Color.White), out var line, useWorldSpace: true);
            line.StartWidth = line.EndWidth = 0.15f;
            line.SetPoints([center + corners[i] * size / 2, center + corners[(i + 1) % corners.Length] * size / 2]);
        }
    }
}
