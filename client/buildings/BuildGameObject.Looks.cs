namespace Town;

// What holds for every building of a kind. This is also asked when no such building exists yet,
// so the answers depend on the arguments alone, never on the state of the object.
public partial class BuildGameObject
{
    /// <summary>The name of the model for the current state of a building.</summary>
    public virtual string GetModelName(BaseGameObjectData data, MapBuildingConfig row)
    {
        if (data.IsSimpleShow() && HasPlainModel)
        {
            if (data.style == 0 && row.simple_res_name != "") return row.simple_res_name;
            if (row.simple_mirror_res_name != "") return row.simple_mirror_res_name;
        }
        string name = LookOfTheMoment(data) is { Length: > 0 } look ? look : row.res_name;
        if (data is { status: > 0, isOffered: false } && HasStages(row)) name += $"_{data.status}";
        if (data.IsFinished) name += Grown(data);
        if (data.style != 0 && HasStyles) name += $"_style{data.style}";
        return name + State(data);
    }

    /// <summary>The names of all other models that such a building may need.</summary>
    public virtual IEnumerable<string> GetOtherModels(TplMapBuilding row) => [.. StylesOf(row), .. StagesOf(row.resName, row)];

    protected static IEnumerable<string> StylesOf(TplMapBuilding row) =>
        Enumerable.Range(1, Math.Max(0, row.styleCount - 1)).Select(style => $"{row.resName}_style{style}");

    protected static IEnumerable<string> StagesOf(string name, TplMapBuilding row) =>
        Enumerable.Range(1, row.stageRewards.Length).Select(stage => $"{name}_{stage}");

    /// <summary>The model to use instead of the usual one at present; empty for none.</summary>
    protected virtual string LookOfTheMoment(BaseGameObjectData data) => "";

    /// <summary>The suffix of the model's name that says how far a finished building has developed.</summary>
    protected virtual string Grown(BaseGameObjectData data) => "";

    protected static string Numbered(string word, int number) => number > 0 ? word + number : "";

    /// <summary>The last suffix of the model's name, which says what the building is doing now.</summary>
    protected virtual string State(BaseGameObjectData data) => "";

    /// <summary>Whether it looks different in each stage of its construction.</summary>
    protected virtual bool HasStages(MapBuildingConfig row) => row.stage_cost_1.Length > 0;

    /// <summary>Whether it has another model when it is turned.</summary>
    protected virtual bool HasStyles => true;

    protected virtual bool HasPlainModel => true;

    /// <summary>Whether the player can choose among several looks.</summary>
    public virtual bool HasLooks => false;

    /// <summary>Whether a tap in somebody else's town has an effect. Other buildings only say there what they are.</summary>
    public virtual bool AnswersVisitors => false;

    /// <summary>Whether it answers taps itself before it is finished, instead of opening the window of the building site.</summary>
    public virtual bool AnswersUnfinished => false;

    public virtual bool CanDelete => false;
}
