using System.Numerics;

namespace Town.Engine;

/// <summary>A class of a List that places its cells in a way of its own. It gets what the template says.</summary>
public interface IArrangesCells
{
    /// <param name="cell">Hidden; to be copied.</param>
    /// <param name="padding">Left, bottom, right, top.</param>
    /// <param name="columns">0: unsaid.</param>
    void Arrange(Node cell, bool isAcross, Vector2 gap, Vector4 padding, int columns);
}
