using Vyr.Battle;

namespace Vyr.Servers.Battle;

/// <summary>Walks a bot to a place: plans the path, follows its corners, and plans again when it gets stuck.</summary>
internal sealed class BotLegs(Room room, Fighter self)
{
    private const float CornerReach = 0.3f;

    /// <summary>Smaller turns aren't worth a notice to every client.</summary>
    private const float MinTurnCosine = 0.995f;

    private const int StuckCheckMs = 600;
    private const float StuckDistance = 0.3f;

    private readonly List<Vector2> corners = [];
    private Vector2 destination;
    private Vector2 expectedPosition;
    private Vector2 checkedPosition;
    private int checkAtMs;

    public bool IsWalking => corners.Count > 0;

    public void GoTo(Vector2 place)
    {
        // A far goal may move a good way before the path's beginning would change.
        var tolerance = Math.Max(0.5f, self.Position.DistanceTo(place) / 5);
        if (IsWalking && place.DistanceTo(destination) < tolerance)
            return;
        if (!IsWalking)
            RestartStuckCheck();
        destination = place;
        Plan();
    }

    public void Stand() => corners.Clear();

    public void Step()
    {
        if (self.Cast is { Action.ActiveMove: 0 } || !self.May(E_InterruptActionType.BaseAction))
        {
            RestartStuckCheck();
            return;
        }

        // A dodge, a pull or a respawn has taken it off its path.
        if (IsWalking && self.Position.DistanceTo(expectedPosition) > 1)
            Plan();
        expectedPosition = self.Position;
        while (IsWalking && self.Position.DistanceTo(corners[^1]) <= CornerReach)
            corners.RemoveAt(corners.Count - 1);
        if (!IsWalking)
        {
            room.Movement.Stop(self);
            return;
        }

        if (room.NowMs >= checkAtMs)
            CheckProgress();
        var direction = self.Position.DirectionTo(corners[^1]);
        if (self.MoveDegrees == 0 || Vector2.Dot(direction, self.MoveDirection) < MinTurnCosine)
            room.Movement.Walk(self, direction.Degrees());
    }

    private void Plan()
    {
        room.Paths.Find(self.Position, destination, self.Radius, corners);
        expectedPosition = self.Position;
    }

    private void RestartStuckCheck()
    {
        checkedPosition = self.Position;
        checkAtMs = room.NowMs + StuckCheckMs;
    }

    private void CheckProgress()
    {
        var isStuck = self.Position.DistanceTo(checkedPosition) < StuckDistance && self.Velocity.Length() < room.Movement.SpeedOf(self) / 2;
        RestartStuckCheck();
        if (!isStuck)
            return;
        Plan();
        corners.Add(room.Field.Slide(self.Position, Ground.Direction(room.Random.Between(0, 360)) * 1.5f, self.Radius));
    }
}
