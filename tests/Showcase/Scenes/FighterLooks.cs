namespace Showcase.Scenes;

/// <summary>One hero in every look that a fight gives him.</summary>
public sealed class FighterLooks : IShowcaseScene
{
    public string About => "the looks of a fighter: camps, half visible, fading, aimed at";

    public void Open()
    {
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0, 1.7f, -6.2f) };
        eye.LookAt(new(0, 0.95f, 0));
        eye.Add<Camera>().FieldOfView = 40;
        Blocks.Add("Floor", new(0, -0.5f, 0), new(40, 0.5f, 40), Color.Hex("CDBFA4"));
        Blocks.Add("Wall", new(0, 0, 4), new(14, 3, 1), Color.Hex("3F8F93"));

        Color ours = Color.Hex("57BEFF"), theirs = Color.Hex("FF5A5A");
        string?[] looks = [null, null, "Highlighted Diffuse", "Semi Visible", "Fadeout", "Semi Visible Fadeout"];
        for (var i = 0; i < looks.Length; i++)
        {
            var hero = Assets.Find<ModelAsset>("Models/Players/" + (i % 2 == 0 ? "nova" : "rook"))!.Instantiate();
            (hero.Position, hero.Euler) = (new((i - 2.5f) * 1.35f, 0, 0), new(0, 180, 0));
            var camp = i % 2 == 0 ? ours : theirs;
            foreach (var renderer in hero.GetAllInChildren<Renderer>())
            {
                var look = renderer.Material;
                look.Set("_CampColor", camp.WithAlpha(0.85f));
                look.Set("_RimColor", camp.WithAlpha(0.4f));
                if (looks[i] is not { } name)
                    continue;
                look.Shader = Shader.Find("Dravlen/Characters/" + name)!;
                look.Set("_TimeOffs", -Clock.GameTime);
                look.Set("_Duration", 3);
            }
        }
    }
}
