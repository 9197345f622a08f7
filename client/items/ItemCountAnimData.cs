namespace Town;

/// <summary>One picture that flies when rewards are shown.</summary>
public sealed class ItemCountAnimData
{
    public int item_id;

    /// <summary>How much the counter gains when the picture lands.</summary>
    public int value_anim;

    public string? gmine_buff_id;
    public bool gmine_buff_drop;
}
