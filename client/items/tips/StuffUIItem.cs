namespace Town;

/// <summary>A material that something needs: how much there is, and how much it takes.</summary>
public sealed class StuffUIItem : Component
{
    public Picture tex_icon;
    public Text lbl_nums;

    // Only for some windows: a mark for its worth, a light while it is pressed, particles, and what opens its description.
    public Picture? tex_point, tex_scale;
    public ParticleParentHelper? particle;
    public Node? tips;

    [Authored] int demand_num;
    int cur_num;

    /// <summary>How many are needed; 0 if they are only counted. To be set before <see cref="CurrentNum"/>.</summary>
    public int DemandNum { get => demand_num; set => demand_num = value; }

    public int CurrentNum
    {
        get => cur_num;
        set
        {
            cur_num = value;
            UpdateNums();
        }
    }

    public void UpdateNums()
    {
        lbl_nums.Value = demand_num == 0 ? $"{cur_num}" : $"{cur_num}/{demand_num}";
        if (demand_num != 0) lbl_nums.Color = SettingConfig.ColorOf(cur_num, demand_num);
    }
}
