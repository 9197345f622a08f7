namespace Town;

/// <summary>What the last chain was like, with a remark on each number.</summary>
public sealed class RiftReportView : LayoutBase
{
    public Node mask, btnClose, btnOK, content, obj_noreport;
    public CommonItem obj_time, obj_chest, obj_event, obj_gold;

    public static void Show() => Open<RiftReportView>(static view => view.SetData().Forget());

    protected override void OnCreated() => btnOK.OnTap(Hide);

    /// <summary>Claims a prize for being one of the first, which may follow the last chest of a chain.</summary>
    public override void OnHide() => moduleRift.TryGetRiftGlobalReward().Forget();

    async Task SetData()
    {
        obj_noreport.SetActive(false);
        content.SetActive(false);
        var report = await Here(moduleView.Load(moduleRift.GetRiftReport()));
        if (report is null) // the player has read why
        {
            Hide();
            return;
        }
        bool isThere = report.startTime != 0;
        obj_noreport.SetActive(!isThere);
        content.SetActive(isThere);
        if (!isThere) return;
        int seconds = report.endTime - report.startTime;
        Fill(obj_time, "totalTime", seconds, UtilsFunc.FormatCooldownTime(seconds));
        Fill(obj_chest, "openChestNum", report.openChestNum);
        Fill(obj_event, "finishEventNum", report.finishEventNum);
        Fill(obj_gold, "getGoldNum", report.getGoldNum);
    }

    static void Fill(CommonItem cell, string id, int value, string? text = null)
    {
        if (moduleTpl.GetRiftReportTpl(id) is not { } row) return;
        string grade = GetDescId(row.numDescs, row.nums, value);
        cell.SetData(row.icon, UtilsFunc.I18n(row.desc, text ?? $"{value}") + (grade == "" ? "" : UtilsFunc.I18n(grade)));
    }

    /// <summary>The remark for the last of the numbers that was reached.</summary>
    public static string GetDescId(string[] descIds, int[] nums, int actualVar) =>
        descIds.Zip(nums).LastOrDefault(grade => actualVar >= grade.Second).First ?? "";
}
