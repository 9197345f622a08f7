using System.Numerics;

namespace Town.Engine;

/// <summary>What happened under the pointer.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left.</summary>
    public Vector2 Position;

    /// <summary>Pixels since the event before.</summary>
    public Vector2 Movement;

    /// <summary>Where the press began.</summary>
    public Vector2 PressPosition;

    /// <summary>The node that took the press, and the one under the pointer now.</summary>
    public Node? Pressed, Hovered;

    public Node? Dragged;

    public bool IsDragging;
}

// A node, or the nearest one above it, gets the events that one of its components handles.
public interface IPress { void OnPress(PointerEvent it); }
public interface IRelease { void OnRelease(PointerEvent it); }
public interface IClick { void OnClick(PointerEvent it); }
public interface IEnter { void OnEnter(PointerEvent it); }
public interface IExit { void OnExit(PointerEvent it); }

/// <summary>A press on something that can be dragged; whether it becomes a drag is open.</summary>
public interface IMayDrag { void OnMayDrag(PointerEvent it); }
public interface IBeginDrag { void OnBeginDrag(PointerEvent it); }
public interface IDrag { void OnDrag(PointerEvent it); }
public interface IEndDrag { void OnEndDrag(PointerEvent it); }
public interface IDrop { void OnDrop(PointerEvent it); }
public interface IWheel { void OnWheel(PointerEvent it, float notches); }

/// <summary>Finds what lies under the pointer and tells it. At a release the order is: release, click, drop, end of drag.</summary>
public static class PointerEvents
{
    /// <summary>Everything of the user interface under a pixel that takes hits, front to back.</summary>
    public static List<Node> HitAll(Vector2 screen) => [];

    public static Node? Hit(Vector2 screen) => HitAll(screen).FirstOrDefault();

    /// <summary>Hands an event to the nearest node at or above this one that handles its kind; gives back which.</summary>
    public static Node? Send<T>(Node? from, Action<T> tell) where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
        {
            var handlers = node.Components.OfType<T>().Where(handler => handler is Component { IsRunning: true }).ToArray();
            if (handlers.Length == 0) continue;
            foreach (var handler in handlers)
                try { tell(handler); }
                catch (Exception failure) { Log.Error($"{typeof(T).Name} of {node.Path}", failure); }
            return node;
        }
        return null;
    }

    internal static void Step() { }
}
