using System.Collections;

namespace Vyr;

public sealed partial class MyCoroutine
{
    /// <summary>The handle of a running coroutine; other coroutines can yield it.</summary>
    public sealed class Proxy(IEnumerator routine, EngineObject owner, string name, bool crossScene, bool isFixed) : IYieldObject
    {
        private Routine? run;

        /// <summary>It has ended or was stopped; <see cref="isFinished"/> also knows whether its owner is gone.</summary>
        public bool mIsFinished;

        /// <summary>False while suspended.</summary>
        public bool mIsRunning = true;

        public string mName { get; } = name;
        public IEnumerator mIEnumerator { get; } = routine;
        public EngineObject mOwner { get; } = owner;
        public bool mCrossScene { get; } = crossScene;
        public bool mFixed { get; } = isFixed;

        public bool isRunning { get => mIsRunning; set => mIsRunning = value; }

        public bool isFinished { get => mIsFinished || !mOwner.IsAlive(); set => mIsFinished = value; }

        public bool IsDone() => isFinished;

        /// <summary>Ends the coroutine and frees its name, unless another one has taken the name since.</summary>
        public void Finish()
        {
            mIsFinished = true;
            var map = mFixed ? mCoroutionFixedMap : mCoroutionMap;
            if (map.TryGetValue(mName, out var holder) && holder == this)
                map.Remove(mName);
            run?.Stop();
        }

        internal void Start(Component service)
        {
            run = service.StartRoutine(Run(), mName);
            if (mIsFinished)
                run.Stop();
        }

        private IEnumerator Run()
        {
            try
            {
                while (true)
                {
                    if (!isFinished && isRunning)
                        Advance();
                    if (isFinished)
                        break;
                    // A suspended one repeats a timed wait. Anything else that is done already would be asked for ever.
                    var wait = mIEnumerator.Current;
                    yield return isRunning && wait is not IYieldObject || wait is WaitSeconds ? wait : null;
                }
            }
            finally
            {
                (mIEnumerator as IDisposable)?.Dispose();
                Finish();
            }
        }

        internal void StepFixed()
        {
            if (!isFinished && isRunning)
            {
                if (mIEnumerator.Current is WaitSeconds or WaitEndOfFrame or WaitStep)
                    EngineLog.Warn($"固定协程驱动类型非法, IEnumerator = {mIEnumerator}, Type = {mIEnumerator.Current.GetType().Name}");
                else
                    Advance();
            }
            if (isFinished)
                Finish();
        }

        private void Advance()
        {
            try
            {
                if (mIEnumerator.Current is IYieldObject wait && !wait.IsDone())
                    return;
                if (!mIEnumerator.MoveNext())
                    mIsFinished = true;
            }
            catch (Exception error)
            {
                mIsFinished = true;
                EngineLog.Exception(error, mName);
            }
        }
    }
}
