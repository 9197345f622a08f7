namespace Town;

/// <summary>A sound or a piece of music.</summary>
[Table("SoundTemplate")]
public sealed class TplSound
{
    public string id = "";
    /// <summary>Several clips take turns: "hen hen_2 hen_3".</summary>
    public string resName = "";
    /// <summary>1 music, else an effect.</summary>
    public int type;
    /// <summary>In percent.</summary>
    public int volume;
}

/// <summary>An effect in the scene.</summary>
[Table("EffectTemplate")]
public sealed class TplEffect
{
    public string id = "", resName = "";
    /// <summary>Free: nobody reads it.</summary>
    public int type;
}

/// <summary>A page of a help window.</summary>
[Table("HelpItemTemplate")]
public sealed class TplHelpItem
{
    public string id = "", name = "", descId = "";
    /// <summary>The help to which it belongs; pages are in the order of their ids.</summary>
    public string viewId = "";
    /// <summary>1: text; 2: text with icons in a row; 3: a list of listIcons and listDescs.</summary>
    public int pageType;
    /// <summary>Each picture as bundle and name.</summary>
    public string[] icons = [], listIcons = [];
    public string[] listDescs = [];
    /// <summary>For each of icons 1: it plays the film videoUrl.</summary>
    public int[] video = [];
    public string videoUrl = "";
    /// <summary>On the first page: who explains it.</summary>
    public string[] npcIcon = [];
    /// <summary>X and y.</summary>
    public int[] npcIconPos = [];
    /// <summary>For people: the ids say the same.</summary>
    public int page;
}
