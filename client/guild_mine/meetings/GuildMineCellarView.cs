/*
 * Shows the ways that moduleGuildMine got from the server before the window opened, one toggle for
 * each. Toggles and ways are matched by index, and the toggle handlers keep the chosen way's id in
 * _selectQuestion. Crawl sends that id together with the cellar's own id from SetData.
 */
namespace Town;

/// <summary>The window of the cellar (under the bed): each direction leads to another map of the same layer.</summary>
public sealed class GuildMineCellarView : LayoutBase
{
    public Node mask, btn_close, btn_help, btn_certain;
    public Toggle[] obj_direction = [];
    public Text[] lbl_desc = [];
    public Picture[] icons = [];

    string _itemId = "";

    /// <summary>The chosen direction; "" until there is one.</summary>
    string _selectQuestion = "";

    public override bool HideMainMenu => true;

    public static void Show(string itemId, int resourceId) => Open<GuildMineCellarView>(view => view.SetData(itemId, resourceId));

    protected override void OnCreated()
    {
        var group = Node.GetOrAdd<ToggleGroup>();
        // SetData switches all toggles off, which a group that insists on a choice would not
        // allow.
        group.MayBeNone = true;
        for (int i = 0; i < obj_direction.Length; i++)
        {
            // Each handler needs its own copy, as the loop variable has moved on by the time it
            // runs.
            int index = i;
            obj_direction[i].Group = group;
            obj_direction[i].Changed += isOn =>
            {
                string way = moduleGuildMine.GetCellarQuestionData()?.ElementAtOrDefault(index) ?? "";
                // Works in either order of events: when B replaces A and B reports first, A's
                // "off" finds B chosen and leaves it alone.
                if (isOn) _selectQuestion = way;
                else if (_selectQuestion == way) _selectQuestion = "";
            };
        }
        btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.cellar.help"));
        btn_certain.OnTap(() => Crawl().Forget());
    }

    public void SetData(string itemId, [ForScripts] int resourceId)
    {
        _itemId = itemId;
        _selectQuestion = "";
        string[] questions = moduleGuildMine.GetCellarQuestionData() ?? [];
        for (int i = 0; i < obj_direction.Length; i++)
        {
            obj_direction[i].On = false;
            obj_direction[i].Node.SetActive(i < questions.Length);
            if (i >= questions.Length || moduleTpl.Row<TplGuildMineCellarQuestion>(questions[i]) is not { } row) continue;
            lbl_desc[i].Value = UtilsFunc.I18n(row.desc);
            if (row.bgicon is [_, _]) icons[i].SetTexture(row.bgicon);
        }
    }

    async Task Crawl()
    {
        // The message is shown only after success, when OpenDream is read for the name of the new
        // map.
        if (_selectQuestion == "") moduleView.ShowStaticTipsWithId("ui.guildmine.cellar.choose");
        else if (await moduleGuildMine.GuildMineEnterMapByCellar(moduleMap.curMapId, _itemId, _selectQuestion))
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.guildmine.succeed",
                UtilsFunc.I18n(moduleTpl.GetMapTpl(moduleGuildMine.OpenDream)?.nameId ?? "")), HUDController.NEWS);
    }
}
