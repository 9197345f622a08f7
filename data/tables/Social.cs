namespace Town;

/// <summary>A letter from the game.</summary>
[Table("MailTemplate")]
public sealed class TplMail : WithRewards
{
    public string id = "", name = "";
    public string title = "", outline = ""; // what the list of letters says
    public string desc1 = "", desc2 = ""; // the text, and who signs it
    public int time; // seconds until it's gone; 0: it stays
    public string[] outlineIcon = [], descImage = [];
    public string[] titlePrefab = []; // a template of its own for the head: bundle and name
    public string buttonText = "", goLogicId = ""; // a button, and where it leads, from GoLogicTemplate
    public string goUrl = "", descVideo = ""; // pages on the web, for the button and for a film; no row has them
}

/// <summary>A card that players send each other.</summary>
[Table("GreetingCardTemplate")]
public sealed class TplGreetingCard
{
    public string id = "", nameId = "";
    public string[] icon = [];
    public string[] bg = []; // its own paper; no row has it

    // What players can choose from; of the main content they take three lines.
    public string[] appellationList = [], mainContentList = [], senderList = [];
    public string[] optionalIconList = []; // pictures, each as bundle and name
}

/// <summary>A sentence for the message board.</summary>
[Table("MsgBoardTemplate")]
public sealed class TplMsgBoard
{
    public string id = "", langId = "", mapId = "";
    public int index; // 0: a sentence with a gap; 1: a word for it
    public int type; // the kind of word, QMConfig.MSGBOARD_WORDTYPE_…
    public int use; // 1: players can use it
}

/// <summary>A message that the game itself puts on the board.</summary>
[Table("MsgBoardSystemTemplate")]
public sealed class TplMsgBoardSystem
{
    public string id = "", mapId = "";
    public string itemId = ""; // the board's number on the map
    public string msg = ""; // a sentence and a word from MsgBoardTemplate: "3914|3955"
}

/// <summary>What a number of likes gives.</summary>
[Table("MsgBoardRewardTemplate")]
public sealed class TplMsgBoardReward : WithRewards
{
    public string id = "";
    public int liked; // all likes that a player has had
}

/// <summary>A spot to take a picture.</summary>
[Table("CameraTemplate")]
public sealed class TplCameraPicture
{
    public string id = "", name = "";
    public string pictureId = ""; // the letter with the picture, from MailTemplate
    public string[] pictureIcon = [];
    public int startPosition, length; // how far from sharp the picture is at first, and at most

    // The two wheels: how far each field moves it, and what a turn costs in stamina.
    public int[] rouletteKey1 = [], rouletteKey2 = [];
    public int rouletteStamina1, rouletteStamina2;

    public int guaranteeNum; // the turn that makes it sharp in any case
    public int guaranteeStamina; // free: nobody reads it
}
