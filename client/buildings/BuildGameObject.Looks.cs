namespace Town;

// What a kind of building says of all its buildings. It is asked before one stands there, too:
// only what is given counts, nothing of the object itself.
public partial class BuildGameObject
{
    /// <summary>The model as it looks now.</summary>
    public virtual string GetModelName(BaseGameObjectData data, MapBuildingConfig row)
    {
        if (data.IsSimpleShow() && HasPlainModel)
        {
            if (data.style == 0 && row.simple_res_name != "") return row.simple_res_name;
            if (row.simple_mirror_res_name != "") return row.simple_mirror_res_name;
        }
        string name = LookOfTheMoment(data) is { Length: > 0 } look ? look : row.res_name;
        if (data is { status: > 0, isOffered: false } && HasStages(row)) name += $"_{data.status}";
        if (data.status == 0) name += Grown(data);
        if (data.style != 0 && HasStyles) name += $"_style{data.style}";
        return name + State(data);
    }

    /// <summary>All others that it may need while it stands there.</summary>
    public virtual IEnumerable<string> GetOtherModels(TplMapBuilding row) => [.. StylesOf(row), .. StagesOf(row.resName, row)];

    protected static IEnumerable<string> StylesOf(TplMapBuilding row) =>
        Enumerable.Range(1, Math.Max(0, row.styleCount - 1)).Select(style => $"{row.resName}_style{style}");

    protected static IEnumerable<string> StagesOf(string name, TplMapBuilding row) =>
        Enumerable.Range(1, row.stageRewards.Length).Select(stage => $"{name}_{stage}");

    /// <summary>Some look different from time to time; empty when there is nothing special.</summary>
    protected virtual string LookOfTheMoment(BaseGameObjectData data) => "";

    /// <summary>How far a finished one has come since: the end of the model's name.</summary>
    protected virtual string Grown(BaseGameObjectData data) => "";

    protected static string Numbered(string word, int number) => number > 0 ? word + number : "";

    /// <summary>What it does just now: the very end of the model's name.</summary>
    protected virtual string State(BaseGameObjectData data) => "";

    /// <summary>While it is being built it looks different from stage to stage.</summary>
    protected virtual bool HasStages(MapBuildingConfig row) => row.stage_cost_1.Length > 0;

    /// <summary>It looks different from each side.</summary>
    protected virtual bool HasStyles => true;

    protected virtual bool HasPlainModel => true;

    /// <summary>The player may change its look at any time.</summary>
    public virtual bool HasLooks => false;

    /// <summary>In somebody else's town it does what it does at home; all others only say what they are.</summary>
    public virtual bool AnswersVisitors => false;

    /// <summary>Its stages are its own affair: a tap doesn't build it.</summary>
    public virtual bool AnswersUnfinished => false;

    public virtual bool CanDelete => false;
}
