using System.Collections;

namespace Vyr.Rendering;

/// <summary>Plays named flipbook animations on a sprite.</summary>
public class SpriteAnimator : Component
{
    public SpriteRenderer? spriteRenderer;
    public Animation[] animations = [];
    public string playAnimationOnStart = "";

    public bool playing { get; private set; }
    public Animation? currentAnimation { get; private set; }
    public int currentFrame { get; private set; }
    public bool loop { get; private set; }

    protected override void WhenCreated()
    {
        if (!spriteRenderer.IsAlive())
            spriteRenderer = Get<SpriteRenderer>();
    }

    protected override void WhenEnabled()
    {
        if (playAnimationOnStart.Length > 0)
            Play(playAnimationOnStart);
    }

    protected override void WhenDisabled()
    {
        StopAllRoutines();
        playing = false;
        currentAnimation = null;
    }

    public Animation? GetAnimation(string name) => Array.Find(animations, animation => animation.name == name);

    public bool IsPlaying(string name) => currentAnimation?.name == name;

    /// <summary>Does not restart an animation that is already playing.</summary>
    public void Play(string name, bool loop = true, int startFrame = 0)
    {
        if (GetAnimation(name) == null)
            EngineLog.Warn("could not find animation: " + name);
        else if (!IsPlaying(name))
            ForcePlay(name, loop, startFrame);
    }

    public void ForcePlay(string name, bool loop = true, int startFrame = 0)
    {
        if (GetAnimation(name) is not { } animation)
            return;
        this.loop = loop;
        currentAnimation = animation;
        playing = true;
        currentFrame = startFrame;
        Show(animation);
        StopAllRoutines();
        StartRoutine(Run(animation));
    }

    /// <summary>Keeps the frame number when one of the other animations is playing; otherwise starts at the wanted frame.</summary>
    public void SlipPlay(string name, int wantFrame, params string[] otherNames)
    {
        if (currentAnimation != null && otherNames.Contains(currentAnimation.name))
            Play(name, true, currentFrame);
        Play(name, true, wantFrame);
    }

    private IEnumerator Run(Animation animation)
    {
        var delay = 1f / Math.Max(animation.fps, 1);
        var last = animation.frames.Length - 1;
        for (var time = 0f; loop || currentFrame < last; time += Clock.FrameTime)
        {
            var stepped = time >= delay;
            for (; time >= delay; time -= delay)
                NextFrame(animation);
            if (stepped)
                Show(animation);
            if (!loop && currentFrame >= last)
                break;
            yield return null;
        }
        currentAnimation = null;
    }

    public void NextFrame(Animation animation)
    {
        currentFrame++;
        foreach (var trigger in animation.triggers)
            if (trigger.frame == currentFrame)
                Object.SendUp<object?>(trigger.name, null);
        if (currentFrame >= animation.frames.Length)
            currentFrame = loop ? 0 : animation.frames.Length - 1;
    }

    private void Show(Animation animation)
    {
        if (!spriteRenderer.IsAlive() || (uint)currentFrame >= (uint)animation.frames.Length)
            return;
        spriteRenderer.Texture = animation.frames[currentFrame].texture;
        spriteRenderer.Part = animation.frames[currentFrame].part;
    }

    /// <summary>1 to the right, −1 to the left.</summary>
    public int GetFacing() => Math.Sign(spriteRenderer?.Object.LocalScale.X ?? 1);

    public void FlipTo(float dir)
    {
        if (spriteRenderer.IsAlive())
            spriteRenderer.Object.LocalScale = new(dir < 0 ? -1 : 1, 1, 1);
    }

    public void FlipTo(Vector3 position) => FlipTo(position.X - Object.Position.X);

    [Authored]
    public class Animation
    {
        public string name = "";
        public int fps = 10;
        public Frame[] frames = [];
        public AnimationTrigger[] triggers = [];
    }

    /// <summary>A texture, or a region of a sprite sheet.</summary>
    [Authored]
    public class Frame
    {
        public Texture? texture;
        public Rect part = new(0, 0, 1, 1);
    }

    /// <summary>A message to the object and its ancestors when its frame is reached.</summary>
    [Authored]
    public class AnimationTrigger
    {
        public int frame;
        public string name = "";
    }
}
