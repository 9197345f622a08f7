namespace Town;

// Stories on which other parts of the game wait, and how people talk. A story that doesn't exist holds nothing back.
public partial class GameSettings
{
    /// <summary>The first story.</summary>
    public string GuideStart => Text("story.guide_start") ?? "";

    /// <summary>The last story of the guide for new players.</summary>
    public string GuideEnd => Text("story.guide_end") ?? "";

    /// <summary>The story after which there is a button for tasks.</summary>
    public string TaskOpen => Text("story.task_open") ?? "";

    /// <summary>The story after which the button for tasks says what is new.</summary>
    public string TaskBtnAnimOpen => Text("story.task_btn_anim_open") ?? "";

    /// <summary>The story after which there is a shop.</summary>
    public string ShopOpen => Text("story.shop_open") ?? "";

    /// <summary>The story after which there is a bag.</summary>
    public string BagOpen => Text("story.bag_open") ?? "";

    /// <summary>The story that explains how to speed up a workshop. Until it has been told, that costs nothing.</summary>
    public string FreeSpeedItem => Text("story.free_speed_item") ?? "";

    /// <summary>The story after which the carrier comes for what was ordered.</summary>
    public string OrderBoardAnimOpen => Text("story.order_board_anim_open") ?? "";

    /// <summary>The story in which the balloon that drops bombs comes for the first time.</summary>
    public string AirshipBombGuide => Text("story.airship_bomb_guide") ?? "";

    /// <summary>What stories can let fade away, by id with "|" between them. The packer writes this.</summary>
    public string Fading => Text("story.fading") ?? "";

    /// <summary>The sound with which somebody hums along while talking.</summary>
    public string Voice(int speaker) => Text($"story.voice.{speaker}") ?? "voice_plain";

    /// <summary>The task that leads to the first page of the diary.</summary>
    public string DiaryOpenTaskId => Text("account.diaryOpenTaskId") ?? "";
}
