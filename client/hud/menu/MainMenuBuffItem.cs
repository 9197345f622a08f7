namespace Town;

/// <summary>A discount that runs, with the time it still has.</summary>
public sealed class MainMenuBuffItem : Component
{
    public Image img_buff;
    public Text lbl_time;

    /// <summary>When the last one ends of which the player has heard.</summary>
    const string TOLD = "buffTold";

    RespCommon.Buff? _curBuff;

    protected override void OnCreated() => Node.OnTap(() => ReduceCostBuffView.Show(_curBuff?.tplId ?? ""));

    /// <param name="tplId">Empty: there is none.</param>
    public void SetData(string tplId)
    {
        _curBuff = tplId != "" && ZOZire.moduleUser.IsBuffActive(tplId) ? ZOZire.moduleUser.GetBuffData(tplId) : null;
        Node.SetActive(_curBuff is not null);
        if (_curBuff is not { } buff) return;
        if (ZOZire.moduleTpl.GetAccountBuffTpl(tplId) is { icon.Length: > 0 } row) img_buff.SetTexture(row.icon);
        Update();
    }

    public void Clear() => SetData("");

    protected override void Update()
    {
        if (_curBuff is not { } buff) return;
        int left = buff.endTime - TimeManager.Instance.GetServerTime();
        if (left > 0)
        {
            lbl_time.Value = UtilsFunc.formatH2M2S2Timer(left);
            Introduce(buff);
        }
        else
        {
            Clear();
            ZOZire.moduleUser.ReportBuffChanges(buff.tplId);
        }
    }

    /// <summary>Nobody knows what an axe with a countdown means: it is said once, as soon as nobody else speaks.</summary>
    static void Introduce(RespCommon.Buff buff)
    {
        string news = $"{buff.tplId} {buff.endTime}";
        if (UtilsFunc.GetString(TOLD) == news || NpcTalkHudEx.IsHeard || GUIManager.Instance.HasViewOpenExceptMainMenu()) return;
        UtilsFunc.SetString(TOLD, news);
        string less = buff.tpl?.GetParam(QMConfig.ACCOUNT_ATTR_MINESTAMINADISCOUNT) ?? "";
        ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n($"buff.new.{buff.tplId}", less), HUDController.NEWS);
    }
}
