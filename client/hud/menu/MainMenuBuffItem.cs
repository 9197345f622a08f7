/*
 * Counts down one active buff and hides itself when there is none. SetData picks the buff, and
 * Update rewrites the time left until it runs out, then clears the item and reports the buff's id
 * to moduleUser.
 */
namespace Town;

/// <summary>A discount that is running, with the time left.</summary>
public sealed class MainMenuBuffItem : Component
{
    public Image img_buff;
    public Text lbl_time;

    RespCommon.Buff? _curBuff;

    protected override void OnCreated() => Node.OnTap(() => ReduceCostBuffView.Show(_curBuff?.tplId ?? ""));

    /// <param name="tplId">Empty if there is none.</param>
    public void SetData(string tplId)
    {
        _curBuff = tplId != "" && moduleUser.IsBuffActive(tplId) ? moduleUser.GetBuffData(tplId) : null;
        Node.SetActive(_curBuff is not null);
        if (_curBuff is null) return;
        if (moduleTpl.GetAccountBuffTpl(tplId) is { icon.Length: > 0 } row) img_buff.SetTexture(row.icon);
        Update();
    }

    public void Clear() => SetData("");

    protected override void Update()
    {
        if (_curBuff is not { } buff) return;
        int left = buff.endTime - Now;
        if (left > 0) lbl_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        else
        {
            // Clear sets _curBuff to null, so the report reads the local copy. SetData returns
            // early for "", so Update is not entered again.
            Clear();
            moduleUser.ReportBuffChanges(buff.tplId);
        }
    }
}
