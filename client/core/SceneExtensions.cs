using System.Collections;
using System.Reflection;

namespace Town;

/// <summary>Single coordinates of nodes, and their children.</summary>
public static class TransformExtension
{
    public static void SetLocalX(this Node node, float value) => node.LocalPosition = node.LocalPosition with { X = value };
    public static void SetLocalY(this Node node, float value) => node.LocalPosition = node.LocalPosition with { Y = value };
    [ForScripts] public static void SetLocalZ(this Node node, float value) => node.LocalPosition = node.LocalPosition with { Z = value };

    public static float GetLocalX(this Node node) => node.LocalPosition.X;
    public static float GetLocalY(this Node node) => node.LocalPosition.Y;
    [ForScripts] public static float GetLocalZ(this Node node) => node.LocalPosition.Z;

    /// <summary>Puts a node in the middle of its parent, not turned and in its own size.</summary>
    public static void Reset(this Node node) => node.ResetPlace();

    [ForScripts] public static string GetPath(this Node node) => node.Path;

    /// <summary>Destroys all children at once: none is left when it returns.</summary>
    public static void ClearChildren(this Node node)
    {
        foreach (var child in node.Children.ToArray()) child.DestroyNow();
    }
}

public static class GameObjectExtension
{
    public static T GetOrAddComponent<T>(this Node obj) where T : Component, new() => obj.GetOrAdd<T>();
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.Node.GetOrAdd<T>();
    public static Component GetOrAddComponent(this Node obj, Type type) => obj.Get(type) ?? obj.Add(type);
    [ForScripts] public static Component GetOrAddComponent(this Component component, Type type) => component.Node.GetOrAddComponent(type);

    public static void SetLayerRec(this Node obj, int layer) => Layers.SetDeep(obj, layer);

    [ForScripts] public static void AddChild(this Node obj, Node child_obj)
    {
        child_obj.SetParent(obj);
        child_obj.Reset();
    }

    /// <summary>Destroys all children. They still count as children until the end of the frame.</summary>
    public static void DestroyAllChild(this Node obj)
    {
        foreach (var child in obj.Children.ToArray()) child.Destroy();
    }

    /// <summary>Lets a node pulse once, to show that it was tapped.</summary>
    public static void Pulse(this Node node, float smallest = 0.95f)
    {
        Tweens.Kill(node);
        Tweens.Sequence(node).Append(node.Scale(smallest, 0.15f)).Append(node.Scale(1.05f, 0.1f)).Append(node.Scale(1, 0.15f));
    }

    /// <summary>Lets a tip or a bubble grow out of its tail.</summary>
    public static void Grow(this Node obj)
    {
        const float SMALL = 0.7f, TIME = 0.16f;
        Tweens.Kill(obj);
        obj.LocalScale = new(SMALL);
        obj.Scale(1, TIME).SetEase(Ease.OutBack);
    }

    /// <summary>Keeps the left edge of a node in place, however wide it gets.</summary>
    public static void HoldLeft(this Node node)
    {
        var rect = node.Rect;
        rect.AnchoredPosition -= new Vector2(rect.Width * rect.Pivot.X, 0);
        rect.Pivot = rect.Pivot with { X = 0 };
    }

    /// <summary>Lets a button pulse gently to draw the player's eye, or stops that.</summary>
    [ForScripts] public static void SetButtonEffect(this Node obj, bool is_play, bool is_fade)
    {
        var group = obj.GetOrAdd<AlphaGroup>();
        Tweens.Kill(group);
        Tweens.Kill(obj);
        if (!is_play) return;
        if (is_fade)
        {
            group.Alpha = 0.7f;
            group.Fade(1, 1).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
        }
        obj.LocalScale = Vector3.One;
        obj.Scale(new Vector3(1.1f, 1.1f, 1), 1).SetEase(Ease.InQuad).SetLoops(-1, LoopKind.BackAndForth);
    }
}

/// <summary>Starts and stops routines of components that may be gone or switched off; then nothing happens.</summary>
public static class BehaviourExtension
{
    [ForScripts] public static bool StartCoroutine(this Component behaviour, IEnumerator routine, out Routine? handle) =>
        (handle = behaviour.SafeStartCoroutine(routine)) is not null;

    [ForScripts]
    public static bool StartCoroutine(this Component behaviour, string methodName, out Routine? handle, params object?[] value) =>
        (handle = behaviour.SafeStartCoroutine(methodName, value)) is not null;

    public static Routine? SafeStartCoroutine(this Component? behaviour, IEnumerator routine) =>
        behaviour.Exists() && behaviour.Node.Active ? behaviour.StartRoutine(routine) : null;

    public static Routine? SafeStartCoroutine(this Component? behaviour, string methodName, params object?[] value) =>
        behaviour.Exists()
        && behaviour.GetType().GetMethod(methodName, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            ?.Invoke(behaviour, value) is IEnumerator routine
            ? behaviour.SafeStartCoroutine(routine)
            : null;

    [ForScripts] public static void SafeStopAllCoroutines(this Component? behaviour) => behaviour.OrNull()?.StopAllRoutines();

    [ForScripts]
    public static void SafeStopCoroutine(this Component? behaviour, Routine? handle) => behaviour.OrNull()?.StopRoutine(handle);

    [ForScripts]
    public static void SafeStopCoroutine(this Component? behaviour, string methodName) => behaviour.OrNull()?.StopRoutine(methodName);
}
