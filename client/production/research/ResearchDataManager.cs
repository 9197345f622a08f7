namespace Town;

/// <summary>The research that is under way (a sleeping cloud). There is only one at a time.</summary>
public sealed class ResearchDataManager
{
    public static ResearchDataManager Instance { get; } = new();

    Player.GraduateInfo? research_info;

    public void UpdateResearchInfo(Player.GraduateInfo info) => research_info = info.LeftCost == 0 ? null : info;

    public void Clear() => research_info = null;

    public Player.GraduateInfo? GetResearchInfo() =>
        moduleOtherUser.Viewing ? null : moduleProduct.GetGraduateInfo()?.AsPlayerGraduateInfo();

    public static int GetRemainTime(Player.GraduateInfo? info) => info is null ? 0 : TimeManager.Instance.GetRemainTime(info.EndTime);

    /// <summary>The model that shows how far the research is; empty without any, and in somebody else's town.</summary>
    public string GetModelName()
    {
        if (moduleOtherUser.Viewing || research_info is not { } info || moduleTpl.GetMapResourceTpl(info.ResourceId) is not { } row)
            return "";
        return Now < info.EndTime ? $"{row.resName}_1" : row.resName;
    }
}
