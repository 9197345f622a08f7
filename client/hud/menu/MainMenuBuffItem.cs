namespace Town;

/// <summary>A discount that is running, with the time left.</summary>
public sealed class MainMenuBuffItem : Component
{
    public Image img_buff;
    public Text lbl_time;

    /// <summary>The key under which the last discount that was announced is saved.</summary>
    const string TOLD = "buffTold";

    RespCommon.Buff? _curBuff;

    protected override void OnCreated() => Node.OnTap(() => ReduceCostBuffView.Show(_curBuff?.tplId ?? ""));

    /// <param name="tplId">Empty if there is none.</param>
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

    /// <summary>Explains a new discount once, as soon as nobody else speaks: nobody knows what an axe with a countdown means.</summary>
    static void Introduce(RespCommon.Buff buff)
    {
        string news = $"{buff.tplId} {buff.endTime}";
        if (UtilsFunc.GetString(TOLD) == news || NpcTalkHudEx.IsSpeaking || GUIManager.Instance.HasViewOpenExceptMainMenu()) return;
        UtilsFunc.SetString(TOLD, news);
        string less = buff.tpl?.GetParam(QMConfig.ACCOUNT_ATTR_MINESTAMINADISCOUNT) ?? "";
        ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n($"buff.new.{buff.tplId}", less), HUDController.NEWS);
    }
}
