/*
 * Reads by reflection the virtual methods that a class itself introduces and compares the first of
 * them, in order of metadata token, with a fixed list of names; renaming, removing or reordering
 * one, or putting a new one among them, fails the test.
 */
using System.Reflection;

namespace Town.Tests;

/// <summary>The virtual methods that more than a hundred classes of map objects override.</summary>
public sealed class MapObjectTests
{
    const string OF_OBJECTS = """
        Init InitAfter UpdatePerSecond Clear DestoryGameObjectCo OnPositionChanged SetRenderSortingOrder SetRenderStyle OnModelHideChange UpdateBlockGridRender
        OnModelChanged OnModelRecycle CheckClick OnClick OnHold OnEdit OnEditEnd IsBomb setSpriteRenderColor GetSelectableObj
        """;

    [Theory]
    [InlineData(typeof(BaseGameObject), OF_OBJECTS)]
    [InlineData(typeof(BuildGameObject), "RefreshTips IsWorking get_CanSell get_CanStore get_CanRotate OnUpdateCurrentOutputHudsEnd")]
    public void What_kinds_do_in_their_own_way_keeps_its_order(Type type, string operations)
    {
        string[] old = operations.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        // DeclaredOnly with NewSlot leaves out inherited methods and overrides. Accessors count as
        // methods, hence get_CanSell. The sort is needed because GetMethods promises no order.
        Assert.Equal(old, type
            .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static method => method.IsVirtual && method.Attributes.HasFlag(MethodAttributes.NewSlot))
            .OrderBy(static method => method.MetadataToken)
            .Select(static method => method.Name)
            .Take(old.Length)); // new methods come after them
    }
}
