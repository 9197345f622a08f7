/*
 * Gives senders and listeners one shared set of keys: RegisterEvent files a handler under such a
 * string, and PostEvent looks the same string up. Each value comes from nameof, so it equals its
 * own identifier, and no two can collide, since a class can't declare the same name twice. The
 * compiler checks no arguments: a handler gets an untyped array and has to read it by position.
 * Handlers run inside PostEvent, in the order of their registration, so the sender goes on only
 * after the last one has returned.
 */
namespace Town;

/// <summary>The names of the events on the <see cref="EventManager"/>. Comments behind them list their arguments.</summary>
public static class EventConfig
{
    public const string EVENT_SCENE_TOUCH_DOWN = nameof(EVENT_SCENE_TOUCH_DOWN); // position in pixels
    public const string EVENT_SCENE_TOUCH_UP = nameof(EVENT_SCENE_TOUCH_UP); // position, speed in pixels a second
    public const string EVENT_SCENE_HOLD = nameof(EVENT_SCENE_HOLD); // position
    /// <summary>
    /// The position is at index 0 of the handler's array, the movement at index 1. Both arrive as
    /// plain objects, so the compiler won't notice if a sender swaps them.
    /// </summary>
    public const string EVENT_SCENE_MOVE = nameof(EVENT_SCENE_MOVE); // position, movement since the last frame
    public const string EVENT_SCENE_SCROLL_CHANGED = nameof(EVENT_SCENE_SCROLL_CHANGED); // how far two fingers spread, or the wheel turned
    [ForScripts] public const string EVENT_DRAG_TO_SCENE = nameof(EVENT_DRAG_TO_SCENE);
    public const string EVENT_UI_DOWN = nameof(EVENT_UI_DOWN);
    public const string EVENT_MAIN_MENU_SHOW = nameof(EVENT_MAIN_MENU_SHOW);
    public const string EVENT_MAIN_MENU_HIDE = nameof(EVENT_MAIN_MENU_HIDE);
    /// <summary>
    /// Showing and hiding have separate keys, so a listener that follows both registers twice, and
    /// unregisters twice with the same object and method.
    /// </summary>
    public const string EVENT_UI_SHOW = nameof(EVENT_UI_SHOW);
    public const string EVENT_UI_HIDE = nameof(EVENT_UI_HIDE);
    public const string EVENT_SPECIAL_CLICK_ITEM = nameof(EVENT_SPECIAL_CLICK_ITEM);
    public const string EVENT_STORY_TEXT_SHOW_END = nameof(EVENT_STORY_TEXT_SHOW_END);
    [ForScripts] public const string EVENT_OPEN_OBJ_EDIT_PANEL = nameof(EVENT_OPEN_OBJ_EDIT_PANEL);
    /// <summary>
    /// ModuleUpdate.CleanCache posts this without arguments, which gives handlers an empty array:
    /// reading index 0 would throw.
    /// </summary>
    public const string EVENT_RESTART = nameof(EVENT_RESTART); // arguments are ignored; the client restarts at the end of the frame
    public const string EVENT_ESCAPE = nameof(EVENT_ESCAPE);
    /// <summary>
    /// The prefix of a name has no effect on delivery; names with and without EVENT_ are keys of
    /// the same dictionary.
    /// </summary>
    public const string USERAGREEMENT_UPDATE = nameof(USERAGREEMENT_UPDATE);
    public const string PLAYER_INFO_UPDATE = nameof(PLAYER_INFO_UPDATE);
    public const string PLAYER_NO_POWER = nameof(PLAYER_NO_POWER);
    [ForScripts] public const string PLAYER_ENERGY_CHANGE = nameof(PLAYER_ENERGY_CHANGE);
    public const string MAP_INFO_UPDATE = nameof(MAP_INFO_UPDATE);
    public const string BAG_INFO_UPDATE = nameof(BAG_INFO_UPDATE);
    public const string MELT_INFO_UPDATE = nameof(MELT_INFO_UPDATE);
    public const string TASK_INFO_UPDATE = nameof(TASK_INFO_UPDATE);
    public const string TASK_MAP_INFO_UPDATE = nameof(TASK_MAP_INFO_UPDATE);
    public const string TRADER_INFO_UPDATE = nameof(TRADER_INFO_UPDATE);
    public const string SHIP_INFO_UPDATE = nameof(SHIP_INFO_UPDATE);
    public const string FEEDBACK_INFO_UPDATE = nameof(FEEDBACK_INFO_UPDATE);
    public const string WORKER_INFO_UPDATE = nameof(WORKER_INFO_UPDATE);
    public const string STORY_INFO_UPDATE = nameof(STORY_INFO_UPDATE);
    public const string PLAYER_MONEY_CHANGE = nameof(PLAYER_MONEY_CHANGE);
    public const string PLAYER_GEM_CHANGE = nameof(PLAYER_GEM_CHANGE);
    public const string PLAYER_SPIRITUAL_CHANGE = nameof(PLAYER_SPIRITUAL_CHANGE);
    public const string PLAYER_POWER_CHANGE = nameof(PLAYER_POWER_CHANGE);
    public const string PLAYER_ITEMHUNTING_CHANGE = nameof(PLAYER_ITEMHUNTING_CHANGE);
    public const string ACTIVITY_SCORE_REFRESH = nameof(ACTIVITY_SCORE_REFRESH);
    public const string ACTIVITY_REWARD_FINISH = nameof(ACTIVITY_REWARD_FINISH);
    public const string EVENT_CHECK_COLLECTION_CLAIM = nameof(EVENT_CHECK_COLLECTION_CLAIM);
    public const string EVENT_CHECK_SPECIAL_CLAIM = nameof(EVENT_CHECK_SPECIAL_CLAIM);
    public const string EVENT_SHIP_TIPS_UPDATE = nameof(EVENT_SHIP_TIPS_UPDATE);
    /// <summary>
    /// Renaming the constant changes the string as well, so a listener registered with the literal
    /// text "EVEMT_SHIPHELP_TIP_UPDATE" would no longer be called.
    /// </summary>
    public const string EVEMT_SHIPHELP_TIP_UPDATE = nameof(EVEMT_SHIPHELP_TIP_UPDATE);
    public const string EVENT_SHIPREWARE_TIP_UPDATE = nameof(EVENT_SHIPREWARE_TIP_UPDATE);
    public const string EVENT_CRANE_PLAYANIM = nameof(EVENT_CRANE_PLAYANIM);
    public const string PLAYER_MINE_WALKING_SETTING = nameof(PLAYER_MINE_WALKING_SETTING);
    [ForScripts] public const string PLAYER_MINE_PRE_WALKING_CANCEL = nameof(PLAYER_MINE_PRE_WALKING_CANCEL);
    public const string UPDATE_MAINMENUVIEW_BTNMAP_ANI = nameof(UPDATE_MAINMENUVIEW_BTNMAP_ANI);
    public const string CLEAR_FINGER_ANI = nameof(CLEAR_FINGER_ANI);
    public const string CLEAR_FINGER = nameof(CLEAR_FINGER);
    public const string HIDE_ARROW_TASK = nameof(HIDE_ARROW_TASK);
    public const string BUILDING_SELL_END = nameof(BUILDING_SELL_END);
    /// <summary>
    /// A number posted here is boxed and has to be unboxed as exactly its own type: casting a boxed
    /// int to long throws.
    /// </summary>
    public const string EVENT_BGM_CHANGE = nameof(EVENT_BGM_CHANGE); // the sound id
    // The sprite's node, the front-most node of the window.
    public const string EVENT_CLICKED_SPRITE_ON_UI = nameof(EVENT_CLICKED_SPRITE_ON_UI);
    public const string EVENT_FOG_UNLOCK = nameof(EVENT_FOG_UNLOCK);
}
