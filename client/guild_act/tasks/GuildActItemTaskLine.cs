using static Town.RespCommon;

namespace Town;

/// <summary>A row of the board: up to three tasks, the title of the log, or an entry of the log.</summary>
public sealed class GuildActItemTaskLine : Component
{
    public enum Type { None, TaskWait, TaskRecv, LogTitle, TaskLog }

    public sealed class LineData
    {
        public Type type;

        /// <summary>Whether it is the first or the last row of its kind.</summary>
        public bool num1, last;
        public IGetHash[] tasks = [];
        public RespGuildActTaskLog? taskLog;
    }

    public Node panelFirst, panelListLine, panelImgLine, panelLogTitle, btnStastics, panelLogItem, panelLast;
    public GuildActItemTaskInfo[] taskItems;
    public GuildActItemTaskLog taskLog;

    protected override void OnCreated() => btnStastics.OnTap(GuildActMemberView.Show);

    public void SetData(LineData data, GuildActPageTask page)
    {
        bool isTasks = data.type is Type.TaskWait or Type.TaskRecv;
        panelFirst.SetActive(data.type == Type.TaskWait && data.num1);
        panelListLine.SetActive(isTasks);
        panelImgLine.SetActive(isTasks && data.last);
        panelLogTitle.SetActive(data.type == Type.LogTitle);
        panelLogItem.SetActive(data.type == Type.TaskLog);
        panelLast.SetActive(!isTasks && data.last);
        for (int i = 0; i < taskItems.Length; i++) taskItems[i].SetData(data.tasks.ElementAtOrDefault(i), page);
        if (data.taskLog is { } entry) taskLog.SetData(entry);
    }
}

/// <summary>An entry of the log: a task that a member is doing, has done, or has not managed.</summary>
public sealed class GuildActItemTaskLog : Component
{
    static readonly string[] Marks = ["doing", "done", "error", "delete"];

    public Image imageBg, rawIcon, imageScore, imageType;
    public Text txtDesc, txtScore;

    public void SetData(RespGuildActTaskLog entry)
    {
        var task = entry.GetTaskTpl();
        rawIcon.SetTexture(task?.icon);
        txtDesc.Value = task?.GetTaskDesc() ?? "";
        txtScore.Value = $"{task?.score}";
        if (entry.type < 0 || entry.type >= Marks.Length) return;
        bool isLost = entry.type > QMConfig.GUILD_ACT_LOG_TYPE_DONE;
        imageBg.SetSpriteTo(entry.type == QMConfig.GUILD_ACT_LOG_TYPE_DOING ? "running" : "normal");
        txtDesc.SetColorTo(isLost ? "cancel" : entry.type == QMConfig.GUILD_ACT_LOG_TYPE_DOING ? "running" : "normal");
        imageType.SetSpriteTo(Marks[entry.type]);
        foreach (var picture in (Image[])[imageType, rawIcon, imageScore]) picture.SetGreyColor(isLost);
    }
}
