namespace Town;

/// <summary>The player's conversation with the support, the newest message at the bottom.</summary>
public sealed class FeedbackView : LayoutBase
{
    public Node mask, btnClose, btnSend;
    public TextInput input_obj;
    public LoopList lv_chat;

    List<Player.FeedbackMessage> list_message = [];

    protected override void OnCreated()
    {
        btnSend.OnTap(OnSend);
        input_obj.Submitted += _ =>
        {
            OnSend().Forget();
            input_obj.StartWriting();
        };
    }

    public override void OnShow()
    {
        Listen(EventConfig.FEEDBACK_INFO_UPDATE, EventUpdate);
        GetCommunicateData().Forget();
    }

    public void EventUpdate(object?[] all_params)
    {
        if (Node.Active) Refresh();
    }

    public void Refresh()
    {
        list_message = FeedbackManager.Instance.GetChatList();
        lv_chat.Show<FeedbackUIItem>(list_message.Count, (cell, row) => cell.SetData(list_message[row]));
        lv_chat.RefillFromEnd();
    }

    public async Task OnSend()
    {
        if (input_obj.Text.Trim() == "")
        {
            moduleView.ShowStaticTipsWithId("ui.feedback.empty");
            return;
        }
        string words = input_obj.Text;
        input_obj.Text = "";
        // The words come back if they were refused, also for a player who has left and returned meanwhile.
        if (!await moduleUser.SendCommunicateContent(words) && isShow && input_obj.Text == "") input_obj.Text = words;
    }

    async Task GetCommunicateData()
    {
        await Here(moduleUser.GetCommunicateData());
        Refresh();
    }

    public override void OnHide() => moduleUser.FinishCommunicate().Forget();
}

/// <summary>One message: the support's on the left, the player's on the right.</summary>
public sealed class FeedbackUIItem : Component
{
    public Text lbl_time, lbl_offical_content, lbl_player_content;
    public Node obj_offical, obj_player;

    public void SetData(Player.FeedbackMessage message)
    {
        bool isOfficial = message.ToId != 0;
        lbl_time.Value = UtilsFunc.GetDateString(message.Timestamp);
        obj_offical.SetActive(isOfficial);
        obj_player.SetActive(!isOfficial);
        (isOfficial ? lbl_offical_content : lbl_player_content).Value = message.Content;
    }
}
