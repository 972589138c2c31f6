using System.Collections;

namespace Vyr;

public sealed partial class MyCoroutine
{
    /// <summary>The handle of a running coroutine; other coroutines can yield it.</summary>
    public sealed class Proxy(IEnumerator routine, EngineObject owner, string name, bool crossScene, bool isFixed) : IYieldObject
    {
        private Routine? run;
        private bool mIsFinished;

        public string mName { get; } = name;
        public IEnumerator mIEnumerator { get; } = routine;
        public EngineObject mOwner { get; } = owner;
        public bool mCrossScene { get; } = crossScene;
        public bool mFixed { get; } = isFixed;

        /// <summary>False while suspended.</summary>
        public bool isRunning { get; set; } = true;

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
                    // A suspended one only repeats a timed wait: a finished operation or iterator would be asked for ever.
                    yield return (isRunning && mIEnumerator.Current is not IYieldObject) || mIEnumerator.Current is WaitSeconds
                        ? mIEnumerator.Current : null;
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
