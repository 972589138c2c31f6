namespace Vyr.Tutorial;

/// <summary>The record of one run, for the result page. Times are milliseconds of real time since the program started.</summary>
public sealed class TrainingCampData
{
    public double startTime;
    public double stopTime;
    public uint destroyTargetCount;
    public float totalScore;

    public static double NowMs => Clock.PreciseRealTime * 1000;

    public void InitData()
    {
        startTime = NowMs;
        destroyTargetCount = 0;
        totalScore = 0;
    }

    public void CalcTrainingScore(float score) => totalScore += score;

    public void CalcDestroyTargetCount() => destroyTargetCount++;
}
