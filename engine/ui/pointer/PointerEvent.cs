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

    /// <summary>The node that gets the drag.</summary>
    public Node? Dragged;

    public bool IsDragging;
}

// A node, or the nearest one above it, gets the events that one of its components handles.
public interface IPress { void OnPress(PointerEvent it); }
public interface IRelease { void OnRelease(PointerEvent it); }
public interface IClick { void OnClick(PointerEvent it); }

// Every node from the one under the pointer upwards is entered, and left when the pointer is no longer over any part of it.
public interface IEnter { void OnEnter(PointerEvent it); }
public interface IExit { void OnExit(PointerEvent it); }

/// <summary>A press on something that can be dragged; whether it becomes a drag is open.</summary>
public interface IMayDrag { void OnMayDrag(PointerEvent it); }
public interface IBeginDrag { void OnBeginDrag(PointerEvent it); }

public interface IDrag
{
    void OnDrag(PointerEvent it);

    /// <summary>Whether a drag would move anything. If not, a press that slips a little is still a click.</summary>
    bool IsMovable => true;
}

public interface IEndDrag { void OnEndDrag(PointerEvent it); }
public interface IDrop { void OnDrop(PointerEvent it); }
public interface IWheel { void OnWheel(PointerEvent it, float notches); }
