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
    public int type; // free: nobody reads it
}

/// <summary>A page of a help window.</summary>
[Table("HelpItemTemplate")]
public sealed class TplHelpItem
{
    public string id = "", name = "", descId = "";
    public string viewId = ""; // the help to which it belongs; pages are in the order of their ids
    public int pageType; // 1: text; 2: text with icons in a row; 3: a list of listIcons and listDescs
    public string[] icons = [], listIcons = []; // each picture as bundle and name
    public string[] listDescs = [];
    public int[] video = []; // for each of icons 1: it plays the film videoUrl
    public string videoUrl = "";
    public string[] npcIcon = []; // on the first page: who explains it
    public int[] npcIconPos = []; // x and y
    public int page; // for people: the ids say the same
}
