namespace Town;

/// <summary>
/// A panel with a line in which testers give commands to the server, and lists of what it understands.
/// It exists only if there is a "debug.json", and F10 opens it.
/// </summary>
public sealed partial class csGMLayout : ListeningComponent
{
    /// <summary>The groups of commands, and what each group offers: a label, and what that writes into the line.</summary>
    static readonly string[] options = ["一键操作", "清除迷雾", "添加", "任务", "挂机"];
    static readonly string[][] sub_options =
    [
        ["一键解锁全部地图|openAllMap", "一键捡宝箱|pickAllChest", "一键收起建筑|packAllBuild", "一键卖出建筑|sellAllBuild", "一键挖掘资源|mineAllRes",
            "一键炸地图|bombMap"],
        ["清除迷雾|clearMapFog"],
        ["添加道具|道具id(手动填)+10", "添加金币|money+1000", "添加钻石|superMoney+1000", "添加经验|exp+1000", "添加建筑|建筑id(手动填)+1"],
        ["开启任务|任务id(手动填):o", "完成任务|任务id(手动填):f"],
        ["开始挂机|g", "结束挂机|(ESC结束挂机,无需指令)"]
    ];

    static csGMLayout? instance;

    public TextInput mInput;
    public DropDown gm_type, gm_choose;

    int _index;

    /// <summary>Null where there is no "debug.json".</summary>
    public static csGMLayout? Instance => instance.OrNull();

    public bool activeSelf
    {
        get => Node.ActiveSelf;
        set
        {
            Node.SetActive(value);
            if (value) mInput.StartWriting();
        }
    }

    public static void ToggleActive() => Instance?.activeSelf = !Instance.activeSelf;

    /// <summary>Makes the panel, hidden and above all windows.</summary>
    public static async Task Create()
    {
        if (GUIManager.Instance.ugui_cache_root is not { } root
                || await AssetBundleManager.Load<Template>("debug", nameof(csGMLayout)) is not { } template || !root.Exists())
            return;
        template.Make(root).Get<Canvas>()!.Order = DrawingOrder.START;
    }

    protected override void OnCreated()
    {
        instance = this;
        mInput.Ended += OnInputSubmit;
        AddDropDownOption();
        Node.SetActive(false);
    }

    void AddDropDownOption()
    {
        gm_type.Options = [.. options];
        gm_type.Changed += group =>
        {
            _index = group;
            gm_choose.Value = -1;
            gm_choose.Options = [.. sub_options[group].Select(static preset => preset.Split('|')[0])];
            gm_choose.Value = 0;
        };
        gm_choose.Changed += preset => mInput.Text = preset < 0 ? "" : sub_options[_index][preset].Split('|')[1];
    }

    void OnInputSubmit(string text)
    {
        if (activeSelf && Run(text))
        {
            mInput.Text = "";
            activeSelf = false;
        }
    }
}
