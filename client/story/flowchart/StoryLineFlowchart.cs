/*
 * Manages the blocks that sit as components on the chart's node, and the author's selection among
 * them. Blocks reads the node afresh on each use, and ids, names and searches build on that.
 * Enabling a chart registers it in the shared list, then repairs ids and drops destroyed blocks
 * from the selection. A selection lives twice, in the list and in each block's IsSelected: adding,
 * clearing and deselecting change both, while the two cache methods carry one over to the other.
 */
using System.Drawing;
using Town;

namespace Quillmark;

/// <summary>A chart of stories, whose blocks lie on its own node. It also remembers the author's view of it.</summary>
[ForScripts]
public class StoryLineFlowchart : Component
{
    /// <summary>All active charts.</summary>
    public static readonly List<StoryLineFlowchart> cachedStoryLineFlowcharts = [];

    public Vector2 scrollPos;
    public float storyLineBlockViewHeight = 400, zoom = 1;
    public RectangleF scrollViewRect;
    public List<StoryLineBlock> selectedStoryLineBlocks = [];
    public bool hideComponents = true;
    public Vector2 centerPosition;

    public virtual Vector2 ScrollPos { get => scrollPos; set => scrollPos = value; }
    public virtual float StoryLineBlockViewHeight { get => storyLineBlockViewHeight; set => storyLineBlockViewHeight = value; }
    public virtual float Zoom { get => zoom; set => zoom = value; }
    public virtual RectangleF ScrollViewRect { get => scrollViewRect; set => scrollViewRect = value; }
    public virtual Vector2 CenterPosition { get => centerPosition; set => centerPosition = value; }
    public virtual List<StoryLineBlock> SelectedStoryLineBlocks { get => selectedStoryLineBlocks; set => selectedStoryLineBlocks = value; }

    /// <summary>
    /// Evaluated lazily, so a caller that destroys blocks on the way copies it first, as
    /// ClearStoryLineBlocks does.
    /// </summary>
    IEnumerable<StoryLineBlock> Blocks => Node.Components.OfType<StoryLineBlock>().Where(static block => block.Exists());

    protected override void OnEnabled()
    {
        if (!cachedStoryLineFlowcharts.Contains(this)) cachedStoryLineFlowcharts.Add(this);
        CheckItemIds();
        CleanupComponents();
    }

    protected override void OnDisabled() => cachedStoryLineFlowcharts.Remove(this);

    public bool IsActive() => Node.Active;

    public string GetName() => Node.Name;

    // ---- blocks

    protected virtual StoryLineBlock CreateStoryLineBlockComponent(Node parent) => parent.Add<StoryLineBlock>();

    public virtual StoryLineBlock CreateStoryLineBlock(Vector2 position)
    {
        int id = NextItemId();
        var block = CreateStoryLineBlockComponent(Node);
        block._NodeRect = new(position.X, position.Y, 0, 0);
        // The block is on the node by now, so it must be left out of the search, or its own
        // default name would count as taken and even the first would become "New Block1".
        block.BlockName = GetUniqueStoryLineBlockKey(block.BlockName, block);
        block.ItemId = id;
        return block;
    }

    /// <summary>
    /// Case matters here, unlike in GetUniqueStoryLineBlockKey.
    /// </summary>
    public virtual StoryLineBlock? FindStoryLineBlock(string name) => Blocks.FirstOrDefault(block => block.BlockName == name);

    public virtual bool HasStoryLineBlock(string name) => FindStoryLineBlock(name) is not null;

    public virtual void ClearStoryLineBlocks()
    {
        ClearSelectedStoryLineBlocks();
        foreach (var block in Blocks.ToArray()) block.Destroy();
    }

    /// <summary>
    /// One above the highest id in use: 0 and 4 give 5, so gaps stay open. The added -1 makes an
    /// empty chart begin at 0.
    /// </summary>
    public int NextItemId() => Blocks.Select(static block => block.ItemId).Append(-1).Max() + 1;

    /// <summary>Gives a new id to each block that has none, or that of an earlier block.</summary>
    protected virtual void CheckItemIds()
    {
        HashSet<int> taken = [];
        foreach (var block in Blocks.ToArray())
        {
            // Ids 3, 3 and -1 become 3, 4 and 5. NextItemId looks at later blocks too, so a new id
            // can't clash with one still to be checked.
            if (block.ItemId == -1 || taken.Contains(block.ItemId)) block.ItemId = NextItemId();
            taken.Add(block.ItemId);
        }
    }

    protected virtual void CleanupComponents() => selectedStoryLineBlocks.RemoveAll(static block => !block.Exists());

    /// <summary>Returns the name, followed by a number if another block already has the same. Case doesn't matter.</summary>
    public virtual string GetUniqueStoryLineBlockKey(string originalKey, StoryLineBlock? ignoreBlock = null)
    {
        string key = originalKey.Trim() is { Length: > 0 } given ? given : StoryLineBlock.DEFAULT_NAME, candidate = key;
        // The number goes on the trimmed key, not on the last try: with "Intro" and "intro1"
        // taken, "Intro" becomes "Intro2".
        for (int suffix = 0;
                Blocks.Any(block => block != ignoreBlock && block.BlockName.Equals(candidate, StringComparison.CurrentCultureIgnoreCase));)
            candidate = $"{key}{++suffix}";
        return candidate;
    }

    // ---- what the author has selected

    public virtual StoryLineBlock? SelectedStoryLineBlock
    {
        get => selectedStoryLineBlocks.FirstOrDefault();
        set
        {
            // Assigning replaces the whole selection; null just empties it.
            ClearSelectedStoryLineBlocks();
            if (value is not null) AddSelectedStoryLineBlock(value);
        }
    }

    public virtual void ClearSelectedStoryLineBlocks()
    {
        foreach (var block in selectedStoryLineBlocks) block.IsSelected = false;
        selectedStoryLineBlocks.Clear();
    }

    public virtual void AddSelectedStoryLineBlock(StoryLineBlock block)
    {
        if (selectedStoryLineBlocks.Contains(block)) return;
        block.IsSelected = true;
        selectedStoryLineBlocks.Add(block);
    }

    public virtual bool DeselectStoryLineBlock(StoryLineBlock block)
    {
        if (!selectedStoryLineBlocks.Contains(block)) return false;
        DeselectStoryLineBlockNoCheck(block);
        return true;
    }

    public virtual void DeselectStoryLineBlockNoCheck(StoryLineBlock block)
    {
        block.IsSelected = false;
        selectedStoryLineBlocks.Remove(block);
    }

    /// <summary>
    /// Rebuilds the list from the flags, in the order of the components rather than that of
    /// selection.
    /// </summary>
    public void UpdateSelectedCache() => selectedStoryLineBlocks = [.. Blocks.Where(static block => block.IsSelected)];

    public void ReverseUpdateSelectedCache()
    {
        // Only sets flags: a block that is not in the list keeps the one it has.
        foreach (var block in selectedStoryLineBlocks) block.IsSelected = true;
    }
}
