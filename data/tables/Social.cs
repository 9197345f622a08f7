namespace Town;

/// <summary>A letter from the game.</summary>
[Table("MailTemplate")]
public sealed class TplMail : WithRewards
{
    public string
        id = "", name = "", title = "", outline = "", buttonText = "", goLogicId = "", goUrl = "", desc1 = "", descVideo = "",
        desc2 = "";
    public int time;
    public string[] outlineIcon = [], titlePrefab = [], descImage = [];
}

/// <summary>A card that players send each other.</summary>
[Table("GreetingCardTemplate")]
public sealed class TplGreetingCard
{
    public string id = "", nameId = "";
    public string[] bg = [], icon = [], appellationList = [], mainContentList = [], senderList = [], optionalIconList = [];
}

/// <summary>A sentence for the message board.</summary>
[Table("MsgBoardTemplate")]
public sealed class TplMsgBoard
{
    public string id = "", langId = "", mapId = "";
    public int index, type, use;
}

/// <summary>A message that the game itself puts on the board.</summary>
[Table("MsgBoardSystemTemplate")]
public sealed class TplMsgBoardSystem
{
    public string id = "", mapId = "", itemId = "", msg = "";
}

/// <summary>What a number of likes gives.</summary>
[Table("MsgBoardRewardTemplate")]
public sealed class TplMsgBoardReward : WithRewards
{
    public string id = "";
    public int liked;
}

/// <summary>A spot to take a picture.</summary>
[Table("CameraTemplate")]
public sealed class TplCameraPicture
{
    public string id = "", name = "", pictureId = "";
    public int length, startPosition, rouletteStamina1, rouletteStamina2, guaranteeStamina, guaranteeNum;
    public string[] pictureIcon = [];
    public int[] rouletteKey1 = [], rouletteKey2 = [];
}
