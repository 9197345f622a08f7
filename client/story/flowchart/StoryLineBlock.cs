/*
 * Holds the plain data of one story box in a chart: its id, name, story and predecessors, with
 * StoryLineFlowchart handing out ids and names to the blocks it creates.
 */
using Town;

namespace Quillmark;

/// <summary>A story in a chart, with those that must come before it.</summary>
[ForScripts]
public class StoryLineBlock : StoryLineNode
{
    public const string DEFAULT_NAME = "New Block";

    /// <summary>Unique in its chart, like the name.</summary>
    public int itemId = -1;
    public string blockName = DEFAULT_NAME, description = "", storyId = "", logic = "";
    public int type;
    public List<StoryLineBlock> preStoryLineBlocks = [];
    /// <summary>
    /// The chart's methods for selecting keep IsSelected in step with its list of selected blocks.
    /// </summary>
    public bool IsSelected, IsControlSelected;

    public virtual int ItemId { get => itemId; set => itemId = value; }
    public virtual string BlockName { get => blockName; set => blockName = value; }
    public virtual string Description { get => description; set => description = value; }
    public virtual string StoryId { get => storyId; set => storyId = value; }
    public virtual string Logic { get => logic; set => logic = value; }
    public virtual int Type { get => type; set => type = value; }

    /// <summary>
    /// A new list, so the caller may change it without cutting links.
    /// </summary>
    public virtual List<StoryLineBlock> GetConnectedBlocks() => [.. preStoryLineBlocks];

    /// <summary>
    /// Adds to what the list already holds; it is not emptied first.
    /// </summary>
    public virtual void GetConnectedBlocks(List<StoryLineBlock> connected) => connected.AddRange(preStoryLineBlocks);

    public void AddPreStoryLineBlock(StoryLineBlock block) => preStoryLineBlocks.Add(block);
}
