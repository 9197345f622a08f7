namespace Town;

/// <summary>A letter from the game.</summary>
[Table("MailTemplate")]
public sealed class TplMail : WithRewards
{
    public string id = "", name = "";
    /// <summary>What the list of letters says.</summary>
    public string title = "", outline = "";
    /// <summary>The text.</summary>
    public string desc1 = "";
    /// <summary>Who signs it.</summary>
    public string desc2 = "";
    /// <summary>Seconds until it's gone; 0: it stays.</summary>
    public int time;
    /// <summary>The level from which on somebody writes it of their own accord, once; 0: it only comes for a reason.</summary>
    public int minLevel;
    public string[] outlineIcon = [], descImage = [];
    /// <summary>A template of its own for the head: bundle and name.</summary>
    public string[] titlePrefab = [];
    /// <summary>A button.</summary>
    public string buttonText = "";
    /// <summary>Where the button leads, from GoLogicTemplate.</summary>
    public string goLogicId = "";
    /// <summary>A page on the web, for the button; no row has it.</summary>
    public string goUrl = "";
    /// <summary>A page on the web, for a film; no row has it.</summary>
    public string descVideo = "";
}

/// <summary>What townspeople have put up in their towns. They share these tastes among them.</summary>
[Table("HouseholdTemplate")]
public sealed class TplHousehold
{
    public string id = "";
    /// <summary>What they can't have enough of.</summary>
    public string[] buildingIds = [];
    /// <summary>What they are proud to have one of.</summary>
    public string bestBuildingId = "";
}

/// <summary>A card that players send each other.</summary>
[Table("GreetingCardTemplate")]
public sealed class TplGreetingCard
{
    public string id = "", nameId = "";
    public string[] icon = [];
    /// <summary>Its own paper; no row has it.</summary>
    public string[] bg = [];

    /// <summary>What players can choose from; of the main content they take three lines.</summary>
    public string[] appellationList = [], mainContentList = [], senderList = [];
    /// <summary>Pictures, each as bundle and name.</summary>
    public string[] optionalIconList = [];
}

/// <summary>A sentence for the message board.</summary>
[Table("MsgBoardTemplate")]
public sealed class TplMsgBoard
{
    public string id = "", langId = "", mapId = "";
    /// <summary>0: a sentence with a gap; 1: a word for it.</summary>
    public int index;
    /// <summary>The kind of word, QMConfig.MSGBOARD_WORDTYPE_…</summary>
    public int type;
    /// <summary>1: players can use it.</summary>
    public int use;
}

/// <summary>A message that the game itself puts on the board.</summary>
[Table("MsgBoardSystemTemplate")]
public sealed class TplMsgBoardSystem
{
    public string id = "", mapId = "";
    /// <summary>The board's number on the map.</summary>
    public string itemId = "";
    /// <summary>A sentence and a word from MsgBoardTemplate: "3914|3955".</summary>
    public string msg = "";
}

/// <summary>What a number of likes gives.</summary>
[Table("MsgBoardRewardTemplate")]
public sealed class TplMsgBoardReward : WithRewards
{
    public string id = "";
    /// <summary>All likes that a player has had.</summary>
    public int liked;
}

/// <summary>A spot to take a picture.</summary>
[Table("CameraTemplate")]
public sealed class TplCameraPicture
{
    public string id = "", name = "";
    /// <summary>The letter with the picture, from MailTemplate.</summary>
    public string pictureId = "";
    public string[] pictureIcon = [];
    /// <summary>How far from sharp the picture is at first.</summary>
    public int startPosition;
    /// <summary>How far from sharp the picture is at most.</summary>
    public int length;

    /// <summary>The two wheels: how far each field moves it.</summary>
    public int[] rouletteKey1 = [], rouletteKey2 = [];
    /// <summary>The two wheels: what a turn costs in stamina.</summary>
    public int rouletteStamina1, rouletteStamina2;

    /// <summary>The turn that makes it sharp in any case.</summary>
    public int guaranteeNum;
    /// <summary>Free: nobody reads it.</summary>
    public int guaranteeStamina;
}
