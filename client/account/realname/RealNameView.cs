/*
 * Shows one of two panels, chosen by the type given to Show: a message with buttons, or the form
 * for name and ID number. SetData writes the text and wires the buttons; btn_go and the type
 * REALNAME_VIEWTYPE_NONE lead to the form. Submit checks the input, asks for confirmation and
 * passes it to ModuleUser.SetRealNameConfirm, which hides this view or shows it again with another
 * type.
 */
namespace Town;

/// <summary>Asks for the player's real name, or says that it is time to stop for today.</summary>
public sealed class RealNameView : LayoutBase, IKeptFromStories
{
    public Node obj_realname, obj_notime, btn_submit, btn_go, btn_ok, btn_close;
    public TextInput input_name, input_idcard;
    public Text lbl_desc;

    public static void Show(int type) => Open<RealNameView>(view => view.SetData(type).Forget());

    public override void OnShow() => moduleUser.realNameResult = true;

    public override void OnHide()
    {
        // needCheckTrigger is cleared below even when the view module is cut off, so the waiting
        // pop-ups don't carry over to a later hide.
        if (moduleUser.needCheckTrigger && !moduleView.IsCutOff) MapManager.Instance.CheckTriggerExclusionEvents(true);
        moduleUser.needCheckTrigger = false;
        // The age check counts as open again from here; for an adult the next ShowRealNameView
        // sets this back to true.
        moduleUser.realNameResult = false;
    }

    public async Task SetData(int type)
    {
        SetDesc(type);
        btn_go.SetActive(type is QMConfig.REALNAME_VIEWTYPE_SGS or QMConfig.REALNAME_VIEWTYPE_FRISTLOGIN);
        btn_ok.SetActive(!btn_go.ActiveSelf);
        btn_go.OnTap(SetRealName);
        // DONE and FIVEMIN only inform, so the player may go on; NOTIME and NIGHT end the game.
        btn_ok.OnTap(type is QMConfig.REALNAME_VIEWTYPE_DONE or QMConfig.REALNAME_VIEWTYPE_FIVEMIN ? Hide : Exit);
        btn_close.OnTap(type switch
        {
            QMConfig.REALNAME_VIEWTYPE_SGS => AskToExit,
            QMConfig.REALNAME_VIEWTYPE_FRISTLOGIN or QMConfig.REALNAME_VIEWTYPE_FIVEMIN or QMConfig.REALNAME_VIEWTYPE_NONE => Hide,
            _ => Exit
        });
        if (type == QMConfig.REALNAME_VIEWTYPE_NONE)
        {
            SetRealName();
            return;
        }
        obj_realname.SetActive(false);
        obj_notime.SetActive(true);
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        await StoryDataManager.Instance.ForceEndCurrentStory();
        // SetRealNameConfirm reads this flag and reconnects if the player turns out not to be in
        // the child grade.
        moduleUser.realNameStopStory = true;
    }

    public void SetDesc(int type) => lbl_desc.Value = type switch
    {
        QMConfig.REALNAME_VIEWTYPE_SGS => UtilsFunc.I18n("ui.realname.desc"),
        QMConfig.REALNAME_VIEWTYPE_NOTIME => UtilsFunc.I18n("ui.realname.desc2"),
        QMConfig.REALNAME_VIEWTYPE_NIGHT => UtilsFunc.I18n("ui.realname.desc3"),
        QMConfig.REALNAME_VIEWTYPE_DONE => UtilsFunc.I18n("ui.realname.desc1"),
        QMConfig.REALNAME_VIEWTYPE_FRISTLOGIN => UtilsFunc.I18n("ui.realname.desc5"),
        QMConfig.REALNAME_VIEWTYPE_FIVEMIN => UtilsFunc.I18n("ui.realname.desc6"),
        _ => ""
    };

    public void SetRealName()
    {
        obj_realname.SetActive(true);
        obj_notime.SetActive(false);
        btn_submit.OnTap(Submit);
    }

    public void Exit() => Loop.Quit();

    void AskToExit() => ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.realname.exit"), funcOK: Exit);

    void Submit()
    {
        string name = input_name.Text;
        string number = input_idcard.Text;
        // Only the length of the number is checked: 15 or 18 characters pass, 17 brings the error
        // tip.
        if (name == "" || number.Length is not (15 or 18)) moduleView.ShowStaticTipsWithId("ui.realname.error");
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.realname.confirm", name, number),
                funcOK: () => moduleUser.SetRealNameConfirm(name, number).Forget());
    }
}
