using System.Collections;

namespace Town;

/// <summary>The finger that a step puts on an element of the interface. It waits until the element stands still, follows it,
/// and goes back to its pool.</summary>
public sealed class StoryFinger
{
    /// <summary>Seconds after which it gives up looking for the element.</summary>
    public const float PATIENCE = 10;

    const float LOOK_AGAIN = 0.5f;

    readonly PooledHud _finger = new("UIFingerAnim", "uifingeranim");

    /// <summary>What it points at; null for nothing.</summary>
    public Node? Target { get; private set; }

    /// <summary>
    /// Looks for the element and points at it. Run it as a routine of the step, and call <see cref="Hide"/> at its end.
    /// </summary>
    /// <param name="path">Name or path, as <see cref="Scene.Find"/> knows it.</param>
    /// <param name="offset">From the middle of the element to where the finger points.</param>
    /// <param name="ready">Called when the finger is there.</param>
    /// <param name="missing">Called if the element never comes, or can't be tapped, as it is covered or off the screen.</param>
    public IEnumerator PointAt(string path, UIFingerAnimType gesture, Vector2 offset, Action? ready, Action missing)
    {
        Node? found = null;
        for (float waited = 0; (found = Scene.Find(path)) is null || GUIManager.Instance.IsBusy
            || GUIManager.Instance.IsHaveOpenAnimteLayout() || !IsFree(found); waited += Clock.Delta)
        {
            if (waited > PATIENCE)
            {
                GiveUp();
                yield break;
            }
            yield return null;
        }
        yield return null;
        Target = found;
        _finger.Show(hud => found.Exists() ? hud.GuildPanel : null, piece =>
        {
            piece.Get<Canvas>()!.Order = DrawingOrder.FINGER;
            piece.GetOrAdd<StaysAt>().Follow(found, offset);
            found.Parent?.Find("tips_drag")?.SetActive(true);
            piece.Get<UIFingerAnim>()!.SetShowFinger(gesture);
            ready?.Invoke();
        });
        // Something may still cover the element. The finger is hidden then, as it would seem to point at that.
        for (float covered = 0; covered < PATIENCE; covered = IsFree(found) ? 0 : covered + LOOK_AGAIN)
        {
            _finger.Piece?.SetActive(covered == 0);
            yield return Wait.Seconds(LOOK_AGAIN);
        }
        GiveUp();

        void GiveUp()
        {
            Log.Info($"a story step ends: \"{path}\" can't be tapped");
            missing();
        }
    }

    /// <summary>Shows how to drag the element over the field for which it is offered, then over the nearest others on the screen.</summary>
    public void LeadOver(IEnumerable<BaseGameObjectData> things) => _finger.Piece?.Get<StaysAt>()!.LeadOver(things);

    public void Hide()
    {
        _finger.Hide();
        if (Target.Exists()) Target.Parent?.Find("tips_drag")?.SetActive(false);
        Target = null;
    }

    /// <summary>The hint for a touch beside the element; null for one that reaches it.</summary>
    public string? HintFor(Vector2 touch, bool isDrag) =>
        !Target.Exists() || Reaches(touch, Target)
            ? null
            : UtilsFunc.I18n(isDrag ? "story.hint.drag" : "story.hint.tap");

    /// <summary>Makes every finger on the screen hop, to show once more where the story goes on.</summary>
    public static void Hop()
    {
        var fingers = GUIManager.Instance.HUDController?.GuildPanel.All<UIFingerAnim>().Select(static finger => finger.animator.Node) ?? [];
        foreach (var finger in GuideArrow.Instance is { Node.Active: true } arrow ? fingers.Append(arrow.RootTransform) : fingers)
        {
            Tweens.Kill(finger, complete: true);
            finger.PunchScale(new(0.4f), 0.4f, vibrato: 3);
        }
    }

    /// <summary>Whether a tap on the middle of an element would reach it.</summary>
    static bool IsFree(Node element)
    {
        if (!element.Exists() || !element.Active) return false;
        if (!element.HasRect) return true;
        return Hand.PlaceOf(element) is { } middle && middle.X >= 0 && middle.Y >= 0 && middle.X < Screen.Width && middle.Y < Screen.Height
            && Reaches(middle, element);
    }

    static bool Reaches(Vector2 touch, Node element) =>
        PointerEvents.Hit(touch) is { } hit && (hit == element || hit.IsBelow(element) || element.IsBelow(hit));
}

/// <summary>Keeps the finger on an element that moves.</summary>
sealed class StaysAt : Component
{
    /// <summary>Seconds of a gesture that drags something over fields: before the finger moves, on its way, and altogether.</summary>
    const float PRESSES = 0.5f, DRAWS = 1, LASTS = 2.1f;

    const int MOST = 3;

    Node? _element;
    Vector2 _offset;
    BaseGameObject[] _way = [];
    double _since;

    Node Hand => Get<UIFingerAnim>()!.animator.Node;

    public void Follow(Node element, Vector2 offset)
    {
        _element = element;
        _offset = offset;
        _way = [];
        Hand.LocalPosition = default;
        LateUpdate();
    }

    public void LeadOver(IEnumerable<BaseGameObjectData> things) =>
        (_since, _way) = (Clock.Time, [.. things.Select(static data => data.mBaseGameObject).OfType<BaseGameObject>()
            .Where(static thing => ModuleMap.IsInSight(thing))
            .OrderBy(static thing => thing != FieldToolView.Source)
            .ThenBy(thing => Vector3.DistanceSquared(PlaceOf(thing), Node.Position)).Take(MOST)]);

    static Vector3 PlaceOf(BaseGameObject thing) => GUIManager.Instance.MapWorldPos2UIWorldPos(thing.GetCenterWorldPos());

    protected override void LateUpdate()
    {
        if (!_element.Exists()) return;
        var middle = _element.Position;
        if (_element.HasRect)
        {
            var (min, max) = _element.Rect.Area;
            middle = _element.ToWorld(new((min + max) / 2, 0));
        }
        Node.Position = middle;
        Node.LocalPosition += new Vector3(_offset, 0);
        if (_way.Length > 0 && _way.All(static thing => thing.Exists())) Draw();
    }

    void Draw()
    {
        float done = Math.Clamp(((float)((Clock.Time - _since) % LASTS) - PRESSES) / DRAWS, 0, 1) * _way.Length;
        int next = Math.Min((int)done, _way.Length - 1);
        Hand.Position = Vector3.Lerp(next == 0 ? Node.Position : PlaceOf(_way[next - 1]), PlaceOf(_way[next]), done - next);
    }
}
