using System.Collections;

namespace Town;

/// <summary>Moves the camera to a place, with a soft start and end.</summary>
public abstract class CameraGlide : StoryTrigger
{
    /// <summary>Seconds to look around before the next step.</summary>
    public float end_delay;

    /// <summary>Units of the world a second.</summary>
    public float speed = 5;

    /// <summary>How many seconds it may take at most; 0 for no limit.</summary>
    public float time;

    /// <summary>Maps the share of the time to the share of the way.</summary>
    public Curve? xy_curve;

    protected static MapCameraController MapCamera => MapCameraController.instance;

    protected void Glide(Vector2 from, Vector2 to)
    {
        float seconds = speed > 0 ? Vector2.Distance(from, to) / speed : 0;
        if (time > 0) seconds = MathF.Min(seconds, time);
        if (seconds > 0) StartRoutine(Move(from, to, seconds));
        else
        {
            MapCamera.SetCameraXYPosition(to.X, to.Y);
            OnEndTrigger();
        }
    }

    IEnumerator Move(Vector2 from, Vector2 to, float seconds)
    {
        var curve = xy_curve is { Keys.Length: > 0 } ? xy_curve : Curve.Smooth;
        for (float elapsed = 0; elapsed <= curve.EndTime * seconds; elapsed += Clock.Delta)
        {
            var place = Vector2.Lerp(from, to, curve.At(elapsed / seconds));
            MapCamera.SetCameraXYPosition(place.X, place.Y);
            yield return null;
        }
        OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        if (end_delay > 0 && !is_cancel && Node.Active && !is_end) StartRoutine(EndLater());
        else base.OnEndTrigger();
    }

    IEnumerator EndLater()
    {
        yield return Wait.Seconds(end_delay);
        base.OnEndTrigger();
    }
}
