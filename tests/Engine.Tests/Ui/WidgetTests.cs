namespace Engine.Tests;

public class WidgetTests : UiWorld
{
    private T Add<T>(SceneObject? parent = null) where T : Component, new() =>
        new SceneObject(typeof(T).Name, parent ?? Root.Object).Add<T>();

    [Fact]
    public void AnchorsHoldEdgesOnEveryScreen()
    {
        var bar = Add<Sprite>();
        bar.Size = new(100, 40);
        bar.AnchorRight = new(1, -24);
        bar.AnchorTop = new(1, -8);
        var inner = Add<Widget>(bar.Object);
        inner.AnchorTo(null, 10, 10, -10, -10);
        var guest = Add<Widget>(); // anchored to an object that is neither ancestor nor descendant
        guest.AnchorTo(inner.Object);
        var marker = new SceneObject("marker");
        var sign = Add<Widget>(); // follows something in the world
        sign.AnchorTarget = marker;
        sign.AnchorLeft = new(0);
        sign.AnchorBottom = new(0);
        Frames();
        Assert.Equal(new(667 - 24 - 50, 375 - 8 - 20, 0), bar.Object.LocalPosition);
        Assert.Equal(new Vector2(80, 20), inner.Size);

        // Narrower than 4:3, the units shrink, and the page gets higher.
        Screen.Width = 1500;
        Screen.Height = 1500;
        bar.Size = new(200, 40);
        Frames();
        Assert.Equal(new(500 - 24 - 100, 500 - 8 - 20, 0), bar.Object.LocalPosition);
        Assert.Equal((new Vector2(180, 20), new Vector2(180, 20)), (inner.Size, guest.Size));
        Assert.Equal(0, Vector3.Distance(bar.Object.Position, guest.Object.Position), 4);
        marker.Position = new(0.2f, 0.4f, 0);
        Frames();
        Assert.Equal(new(100 + 50, 200 + 50, 0), sign.Object.LocalPosition);
        Assert.Equal(2f / 1000, Root.Object.LocalScale.Y);
        Assert.Equal(1000 / 1500f, Root.PixelSize);
    }

    [Fact]
    public void ALabelKnowsItsSizeAtOnce()
    {
        var label = Add<Label>();
        label.Overflow = TextOverflow.ResizeHeight;
        label.Width = 200;
        label.FontSize = 20;
        label.Text = "One line";
        Assert.Equal(26, label.Height);
        label.Text = "One line\nand another";
        Assert.Equal(52, label.Height);
        label.Overflow = TextOverflow.Free;
        var width = label.Width;
        label.Text = "One line\nand another [FF0000]word[-]";
        Assert.InRange(label.Width, width + 30, width + 70);
    }

    [Fact]
    public void ATextIsGivenToListenersAsOnePieceForEachLetter()
    {
        var label = Add<Label>();
        var built = 0;
        label.Built.Add((_, geometry) =>
        {
            built++;
            Assert.Equal(4 * 3, geometry.Vertices.Length);
            Assert.Equal(4 * 3, geometry.Under.Length);
            var v = geometry.Vertices;
            Assert.True(v[0].Position.Y == v[3].Position.Y && v[0].Position.X < v[3].Position.X && v[1].Position.Y > v[0].Position.Y);
            Assert.Equal((0xFF0000FFu, 0xFFFFFFFFu), (v[0].Color, v[8].Color));
        });
        label.Effect = TextEffect.Shadow;
        label.Text = "[FF0000]a b[-]c";
        Frames();
        label.Text = "[FF0000]a b[-]c";
        label.Color = Color.White;
        Frames(3);
        Assert.Equal(1, built);
    }

    [Fact]
    public void ALabelThatGetsItsTextAfterItsFirstFrameIsDrawn()
    {
        var label = Add<Label>();
        // The move lists it twice among its panel's changes, and the change while it is built a third time.
        label.Object.SetParent(Add<Widget>().Object);
        label.Built.Add((_, _) => label.Color = Color.Red);
        Frames(1);
        label.Text = "Esc";
        Frames();
        Assert.InRange(label.Geometry.Count, 1, label.VertexCapacity);
    }

    [Fact]
    public void ATouchedPageRestsWithoutWorkOrGarbage()
    {
        var sliders = new List<ProgressBar>();
        for (var i = 0; i < 150; i++)
        {
            var sprite = Add<Sprite>();
            sprite.SpriteName = "Panel";
            sprite.Type = SpriteType.Sliced;
            sprite.AnchorLeft = new(0, i * 8);
            var bar = sprite.Object.Add<ProgressBar>();
            bar.Fill = sprite;
            bar.Value = 0.5f;
            sliders.Add(bar);
            Add<Label>(sprite.Object).Text = "Row " + i;
        }
        var builds = 0;
        foreach (var widget in Root.Object.GetAllInChildren<Widget>())
            widget.Built.Add((_, _) => builds++);
        Frames(5);
        Assert.Equal(300, builds);
        Assert.Equal(1, Root.Object.Get<PanelMesh>()!.SectionCount);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 20; frame++)
        {
            foreach (var bar in sliders)
                bar.Value = 0.5f;
            Host.Frame(0.02);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(300, builds);
        sliders[3].Value = 0.7f;
        Frames(2);
        Assert.Equal(301, builds);
    }

    [Fact]
    public void PicturesFromAnAtlasStandAmongLetters()
    {
        var painter = new AtlasPainter();
        painter.Add("Smile", 20, 10, canvas => canvas.Clear(SkiaSharp.SKColors.Red), border: new(1, 2, 3, 4), outset: 5);
        Bundle.Load(
            "faces",
            Bundle.Pack([("atlas", "Faces", painter.ToAsset(scale: 2)),
                ("font", "Emoji", "# faces of all\natlas Faces   # where they are\n|smile| Smile"u8.ToArray())]));
        var sprite = Assets.Find<Atlas>("Faces")!.Find("Smile")!;
        Assert.Equal(30f, sprite.Width);
        Assert.Equal(20f, sprite.Height);
        Assert.Equal(new Vector4(6, 7, 8, 9), sprite.Border);
        Assert.Equal(5f, sprite.Outset);
        Assert.Equal(Color.Red, Assets.Find<Atlas>("Faces")!.Texture.GetPixel(
            (int)(sprite.Uv.Center.X * 256), (int)((1 - sprite.Uv.Center.Y) * Assets.Find<Atlas>("Faces")!.Texture.Height)));

        var label = Add<Label>();
        label.Font = Assets.Find<Font>("Emoji");
        label.FontSize = 20;
        label.Overflow = TextOverflow.Free;
        label.Text = "a|smile||smil|";
        Frames();
        Assert.Equal(1 + 1 + 6, label.Geometry.Vertices.Length / 4);
        var picture = label.Geometry.Vertices.Slice(4, 4);
        Assert.Equal((1, 30f), (picture[0].Sheet, picture[3].Position.X - picture[0].Position.X));
        Assert.Equal(label.PositionOf(8).X, label.PositionOf(1).X + 30, 3);
        Assert.Empty(Log);
    }

    [Fact]
    public void LettersSurviveAFullAtlas()
    {
        var small = Add<Label>();
        small.Text = "abc";
        Frames();
        var large = Add<Label>();
        large.Overflow = TextOverflow.Free;
        large.FontSize = 480;
        large.Text = "英雄集结选择你的武器与队友";
        Frames(2);
        large.Text = "最后三十秒守住旧港别让他";
        Frames(2);
        foreach (var label in new[] { small, large })
        {
            var places = label.Geometry.Vertices.ToArray().Select(vertex => vertex.Uv).Distinct().Count();
            Assert.Equal(label.Geometry.Count, places);
        }
        var used = small.Geometry.Vertices.ToArray().Concat(large.Geometry.Vertices.ToArray()).Select(vertex => vertex.Uv);
        Assert.Equal(used.Count(), used.Distinct().Count());
    }

    [Fact]
    public void PicturesAreCutAndFilled()
    {
        var sprite = Add<Sprite>();
        sprite.SpriteName = "White";
        sprite.Size = new(100, 50);
        sprite.Pivot = Pivot.BottomLeft;
        Assert.Equal((4, 5000f), Measure());
        sprite.Type = SpriteType.Sliced;
        sprite.FillAmount = 0.25f;
        Assert.Equal(1250, Measure().Area, 1);
        sprite.Type = SpriteType.Filled;
        sprite.FillDirection = FillDirection.Radial360;
        sprite.FillAmount = 0.75f;
        Assert.Equal(3750, Measure().Area, 1);
        sprite.FillInverted = true;
        Assert.Equal(3750, Measure().Area, 1);
        sprite.FillDirection = FillDirection.Radial90;
        sprite.FillAmount = 0.5f;
        Assert.InRange(Measure().Area, 1000, 4000);
        sprite.SpriteName = "nobody drew this";
        Assert.Equal((0, 0f), Measure());

        (int Count, float Area) Measure()
        {
            Frames();
            var v = sprite.Geometry.Vertices;
            float area = 0;
            for (var i = 0; i < v.Length; i += 4)
            {
                for (var k = 0; k < 4; k++)
                    area += (v[i + (k + 1) % 4].Position.X * v[i + k].Position.Y - v[i + k].Position.X * v[i + (k + 1) % 4].Position.Y) / 2;
            }
            return (v.Length, area);
        }
    }

    [Fact]
    public void WhatHangsBelowAWidgetIsDrawnRightAfterIt()
    {
        Sprite low = Add<Sprite>(), high = Add<Sprite>();
        low.SpriteName = "White";
        high.SpriteName = "White";
        high.Depth = 1;
        Frames();
        Assert.Equal(low.DrawQueue, high.DrawQueue);
        var model = Add<MeshRenderer>(low.Object);
        Frames();
        Assert.InRange(model.InterfaceQueue, low.DrawQueue + 1, high.DrawQueue - 1);
        model.Object.SetParent(null);
        Frames();
        Assert.Equal(-1, model.InterfaceQueue);
        Assert.Equal(low.DrawQueue, high.DrawQueue);
    }

    [Fact]
    public void TweensRunBothWaysAndTellOnce()
    {
        var o = Add<Widget>().Object;
        var told = "";
        var tween = TweenAlpha.Start(o, 0, 0.1f);
        tween.Finished.Add(() => told += "always ");
        tween.Then(() => told += "once ");
        Frames(3);
        Assert.InRange(o.Get<Widget>()!.Alpha, 0.1f, 0.9f);
        Frames(4);
        Assert.Equal(0f, o.Get<Widget>()!.Alpha);
        Assert.False(tween.Enabled);
        Assert.Equal("once always ", told);
        tween.Delay = 0.1f;
        tween.PlayReverse();
        Frames(4);
        Assert.Equal(0, o.Get<Widget>()!.Alpha);
        Frames(8);
        Assert.Equal((1f, "once always always "), (o.Get<Widget>()!.Alpha, told));
    }

    [Fact]
    public void LayoutsArrangeWhatIsActive()
    {
        var grid = Add<Grid>();
        grid.CellWidth = 10;
        grid.CellHeight = 20;
        grid.PerLine = 2;
        for (var i = 0; i < 4; i++)
            new SceneObject($"{i}", grid.Object);
        grid.Object.Children[1].SetActive(false);
        grid.Reposition();
        Assert.Equal([new(0, 0, 0), new(10, 0, 0), new(0, -20, 0)], new[] { 0, 2, 3 }.Select(i => grid.Object.Children[i].LocalPosition));

        var table = Add<Table>();
        table.Gap = new(0, 5);
        for (var i = 1; i <= 3; i++)
            Add<Widget>(table.Object).Size = new(50, i * 10);
        table.Reposition();
        Assert.Equal([-5, -25, -55], table.Object.Children.Select(child => (int)child.LocalPosition.Y));

        var view = Add<ScrollView>();
        view.Panel.ClipSize = new(100, 100);
        var wrap = new SceneObject("wrap", view.Object).Add<WrapContent>();
        wrap.ItemSize = 40;
        wrap.Count = 1000;
        for (var i = 0; i < 5; i++)
            Add<Widget>(wrap.Object).Size = new(100, 40);
        var shown = new Dictionary<SceneObject, int>();
        wrap.Shown.Add((item, row) => shown[item] = row);
        Frames(2);
        Assert.Equal([0, 1, 2, 3, 4], shown.Values.Order());
        view.MoveBy(new(0, 40 * 500));
        Frames();
        Assert.InRange(shown.Values.Min(), 498, 502);
        Assert.Equal(4, shown.Values.Max() - shown.Values.Min());
    }
}
