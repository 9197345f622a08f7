using System.Numerics;

namespace Town.Engine;

/// <summary>For classes of a List that place its cells in a way of their own, with the values of the template.</summary>
public interface IArrangesCells
{
    /// <param name="cell">Hidden; to be copied.</param>
    /// <param name="padding">Left, bottom, right, top.</param>
    /// <param name="columns">0 if the template doesn't say.</param>
    void Arrange(Node cell, bool isAcross, Vector2 gap, Vector4 padding, int columns);
}
