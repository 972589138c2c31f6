namespace Showcase.Scenes;

/// <summary>
/// All effects of the tables, page by page. They play every two seconds; each page turns after two of them, and at the arrow keys.
/// </summary>
public sealed class EffectsBook : IShowcaseScene
{
    private const int Columns = 6, Rows = 3;
    /// <summary>
    /// The stands are 120 metres apart with floors 60 wide, so 60 metres lie between neighbouring
    /// floors and large effects stay out of the next picture.
    /// </summary>
    private const float Again = 2, Apart = 120;

    /// <summary>Metres from the middle that must be seen, where it is more than a body.</summary>
    private static readonly (string Start, float Reach)[] Large =
    [
        ("fx_bomb_explosion", 11), ("fx_boss_sweep", 10), ("fx_boss", 6.5f), ("fx_explosion_small", 2), ("fx_explosion", 3.4f),
        ("fx_flash_burst", 3.5f), ("fx_flare", 6.5f),
        ("fx_bulwark", 6), ("fx_slam", 5), ("fx_bramble", 4), ("fx_sun_burst", 4), ("fx_magnet", 4.2f), ("fx_blades", 4.6f),
        ("fx_bomb_set", 4.2f), ("fx_beacon", 4),
        ("fx_warn", 10), ("fx_flame", 5), ("fx_area_plaza", 4.4f), ("fx_area", 3.4f), ("fx_gas", 3.4f), ("fx_fire_pool", 3), ("fx_care", 3),
        ("fx_turret", 2.2f), ("fx_bomb", 2.4f),
        ("fx_shell", 0.7f), ("fx_muzzle", 1), ("fx_hit", 0.8f), ("fx_bullet_sniper", 5), ("fx_bullet", 1.8f), ("fx_throw", 0.9f),
        ("fx_snap", 1),
    ];

    /// <summary>These lie around things, not around a fighter.</summary>
    private static readonly string[] OnThings = ["fx_orb", "fx_supply", "fx_bomb", "fx_area", "fx_mark"];

    public string About => "every effect with its name, playing again and again";

    public void Open()
    {
        AtOnce.LoadTables();
        var root = UiRoot.Create(layer: 5);
        // Root is assigned only after Add has returned, so the cells that hang their labels on it
        // are built in WhenStarted.
        new SceneObject("Book").Add<Pages>().Root = root.Object;
    }

    private sealed class Pages : Component
    {
        private readonly List<PrefabEffectVo> effects = [];
        private readonly List<(SceneObject Stand, Label Name)> cells = [];
        private readonly List<SceneObject> shown = [];
        /// <summary>
        /// Starts before the first page, because the first showing already turns one forward.
        /// </summary>
        private int page = -1;
        private float next;
        private bool isSecondTime;

        public SceneObject Root = null!;

        protected override void WhenStarted()
        {
            foreach (var effect in PrefabEffectCfgMgr.instance.ItemTable.Values)
            {
                // Several rows may use one prefab; the first row with a name is kept, and its part
                // and time count.
                if (effects.TrueForAll(other => other.PrefabName != effect.PrefabName))
                    effects.Add(effect);
            }
            for (var i = 0; i < Columns * Rows; i++)
                cells.Add(Cell(i));
        }

        private (SceneObject, Label) Cell(int index)
        {
            int column = index % Columns, row = index / Columns;
            var stand = new SceneObject("Stand") { Position = new(column * Apart, 0, row * Apart) };
            Blocks.Add("Floor", new(0, -0.5f, 0), new(60, 0.5f, 60), Color.Hex("CDBFA4"), parent: stand);
            var eye = new SceneObject("Eye", stand).Add<Camera>();
            // Areas are measured from the bottom but rows are counted from the top, hence the
            // flip: row 0 starts at two thirds of the height.
            eye.Area = new((float)column / Columns, 1 - (row + 1f) / Rows, 1f / Columns, 1f / Rows);
            eye.FieldOfView = 40;
            // Leaves out layer 5, on which the labels' root was made, so the cell cameras do not
            // draw the names.
            eye.CullingMask = ~(1 << 5);
            // Interface coordinates start in the middle of a 1334 by 750 area. Cell 0 gets x = 111
            // - 667 = -556 and y = 375 - 250 + 12 = 137, which is 12 above its lower edge.
            var label = new SceneObject("Name", Root)
            {
                LocalPosition = new((column + 0.5f) * 1334 / Columns - 667, 375 - (row + 1) * 250 + 12, 0),
            }.Add<Label>();
            label.FontSize = 15;
            label.Color = Color.Hex("121A2A");
            label.Overflow = TextOverflow.Shrink;
            label.Width = 1334 / Columns - 8;
            return (stand, label);
        }

        protected override void EachFrame()
        {
            // Both arrows pressed in the same frame cancel out and count as no key.
            var turn = (Input.WentDown(Key.Right) ? 1 : 0) - (Input.WentDown(Key.Left) ? 1 : 0);
            // A key acts at once; without one, nothing happens until the time is up.
            if (turn == 0 && Clock.GameTime < next)
                return;
            // Without keys this flips at each showing: true on the first, which turns to page 0,
            // false on the second, which replays it, true on the third, which turns to page 1.
            isSecondTime = turn == 0 && !isSecondTime;
            if (turn != 0 || isSecondTime)
            {
                // Division rounded up: 36 effects fill 2 pages, 37 need 3. An empty list still
                // gives 1, so the remainder below never divides by zero.
                var pages = (effects.Count - 1) / cells.Count + 1;
                // Adding the page count keeps the sum from going negative when stepping back: from
                // page 0 of 3, left gives (0 - 1 + 3) % 3 = 2.
                page = (page + (turn == 0 ? 1 : turn) + pages) % pages;
            }
            next = Clock.GameTime + Again;
            Show();
        }

        private void Show()
        {
            shown.ForEach(old => SceneObject.Destroy(old));
            shown.Clear();
            for (var i = 0; i < cells.Count; i++)
            {
                var (stand, name) = cells[i];
                var index = page * cells.Count + i;
                // Cells past the end of the list get an empty name, so none is left over from the
                // page before.
                name.Text = index < effects.Count ? effects[index].PrefabName : "";
                if (index < effects.Count)
                    Show(effects[index], stand);
            }
        }

        private void Show(PrefabEffectVo effect, SceneObject stand)
        {
            // The first matching start wins, so longer names must stand before shorter ones in the
            // table: fx_boss_sweep gets 10 and other fx_boss names 6.5. Without a match the reach
            // is 1.5.
            var reach = Large.FirstOrDefault(large => effect.PrefabName.StartsWith(large.Start), (Start: "", Reach: 1.5f)).Reach;
            // Approximate height on a standing body: head, ground, or chest for the other parts.
            // Hits without a part are raised to 1 metre.
            var height = (CHARACTER_HOOK_TRANSFORM)effect.AttachPart switch
            {
                CHARACTER_HOOK_TRANSFORM.Head => 1.65f,
                CHARACTER_HOOK_TRANSFORM.None or CHARACTER_HOOK_TRANSFORM.Bottom => effect.PrefabName.StartsWith("fx_hit") ? 1 : 0,
                _ => 1.2f,
            };
            var eye = stand.GetInChildren<Camera>()!.Object;
            // Larger effects are viewed at half their reach, up to 2.5 metres: reach 1.5 gives
            // 0.75, reach 11 gives 2.5. Small ones are viewed where they are attached, but not
            // below 0.4.
            var middle = new Vector3(0, reach > 1.2f ? Math.Min(reach * 0.5f, 2.5f) : Math.Max(height, 0.4f), 0);
            // The distance grows with the reach, 5.1 metres for 1.5, so effects of different size
            // fill their cells alike.
            eye.LocalPosition = middle + Vector3.Normalize(new(-1, 0.5f, -0.8f)) * (reach * 3.4f);
            eye.LookAt(stand.Position + middle);

            var carrier = new SceneObject("Carrier", stand) { LocalPosition = new(0, height, 0) };
            shown.Add(carrier);
            // A body appears when the row names a part or a follow setting, unless the effect
            // belongs to a thing.
            if (effect.AttachPart + effect.FollowPosition > 0 && !Array.Exists(OnThings, effect.PrefabName.StartsWith))
            {
                // Effects at the gun get the body 0.7 metres further back, so that they play in
                // front of it and not inside.
                var isOnGun = (CHARACTER_HOOK_TRANSFORM)effect.AttachPart is CHARACTER_HOOK_TRANSFORM.WeaponMuzzle
                    or CHARACTER_HOOK_TRANSFORM.WeaponShell;
                // The foot at -height cancels the carrier's own height and puts the body on the
                // floor.
                Blocks.Add("Body", new(0, -height, isOnGun ? -0.7f : 0), new(0.5f, 1.75f, 0.35f), Color.Hex("6C7686"), parent: carrier);
            }
            // Without a template, the cell keeps its name and perhaps the body.
            if (Assets.Find<Template>("Effects/" + effect.PrefabName)?.Instantiate(carrier) is not { } made)
                return;
            shown.Add(made); // a finished effect leaves its carrier
            if (made.Get<WeaponMuzzle>() != null)
            {
                // The table's time is in milliseconds. The object is removed then and does not
                // wait for the next showing.
                SceneObject.Destroy(made, effect.Time / 1000);
            }
            else if (made.Get<ProjectileContrail>() != null)
            {
                // Starts one reach to the left; a range of twice the reach brings the shot as far
                // to the right.
                made.LocalPosition = new(-reach, middle.Y, 0);
                made.Add<SlowShot>().Range = 2 * reach;
            }
            else if (effect.PrefabName is "fx_lance" or "fx_piercer" or "fx_rocket" or "fx_bullet_burr"
                || effect.PrefabName.StartsWith("fx_throw"))
            {
                // Replaces the attachment height, so that the flight crosses the middle of the
                // picture.
                carrier.LocalPosition = new(0, middle.Y, 0);
                carrier.Add<Flight>().Reach = reach;
            }
        }
    }

    /// <summary>Fires a gun's shot again and again, in the projectile manager's place.</summary>
    private sealed class SlowShot : Component
    {
        public float Range;

        private ProjectileContrail Shot => Get<ProjectileContrail>()!;

        protected override void WhenStarted() => Fire();

        /// <summary>
        /// Nothing else advances the shot here, so it is moved on by hand in each step and fired
        /// anew once it is finished.
        /// </summary>
        protected override void EachStep()
        {
            Shot.Advance();
            if (Shot.IsFinished())
                Fire();
        }

        /// <summary>
        /// Speed follows the range, so long and short shots keep the same pace on screen: range 10
        /// flies at 20.
        /// </summary>
        private void Fire() => Shot.Init(null, Object.Position, Mathx.Right, new() { attackRange = Range, speed = 2 * Range }, 0, false);
    }

    /// <summary>From left to right and back.</summary>
    private sealed class Flight : Component
    {
        public float Reach;

        protected override void EachFrame()
        {
            var at = Object.LocalPosition;
            // Besides the right end, this catches the first frame: the carrier still faces along
            // z, so it is turned to the right and put at the left end before it moves.
            if (at.X >= Reach || at == Vector3.Zero || Object.Forward.X < 0.5f)
            {
                Object.LocalEuler = new(0, 90, 0);
                at.X = -Reach;
            }
            // Three reaches a second, so the way of two reaches takes two thirds of a second,
            // whatever the size.
            Object.LocalPosition = at with { X = at.X + Reach * 3 * Clock.FrameTime };
        }
    }
}
