namespace Town;

/// <summary>A sound or a piece of music.</summary>
[Table("SoundTemplate")]
public sealed class TplSound
{
    public string id = "", resName = ""; // several clips take turns: "hen hen_2 hen_3"
    public int type; // 1 music, else an effect
    public int volume; // in percent
}

/// <summary>An effect in the scene.</summary>
[Table("EffectTemplate")]
public sealed class TplEffect
{
    public string id = "", resName = "";
    public int type;
}

/// <summary>A page of a help window.</summary>
[Table("HelpItemTemplate")]
public sealed class TplHelpItem
{
    public string id = "", viewId = "", name = "", descId = "", videoUrl = "";
    public int page, pageType;
    public string[] npcIcon = [], icons = [], listIcons = [], listDescs = [];
    public int[] npcIconPos = [], video = [];
}
