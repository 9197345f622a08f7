/*
 * Tests the player's message board through the client's module and one window, on the one board
 * that MAP and TREE name. Wait gives the success of a request, while Let does something as a
 * neighbour or as the server and then steps on, so that the news can reach the client before the
 * asserts. Tests that look at notes fetch the board first, since Notes and GetSelfContent hand out
 * what the module holds at that moment.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Message boards: what hangs there, who likes it, and what that brings.</summary>
public sealed class MessageBoardTests : PostTest
{
    const string MAP = "1", TREE = "23901";

    static string Self => moduleUser.userId;

    static IEnumerable<MsgBoardContent> Notes => moduleMsgBoard.GetMsgBoardContentList(MAP, TREE)!.OfType<MsgBoardContent>();

    [Fact]
    public void A_board_has_five_notes_and_the_own_one_comes_first()
    {
        Assert.True(Wait(moduleMsgBoard.GetMsgBoardContent(MAP, TREE)));
        Assert.Equal(MsgBoardContent.PLACES, Notes.Count());
        Assert.Equal(Self, Notes.First().playerId);
        // Compares only what stands before the first '|', so two notes with the same beginning and
        // different ends would fail. The 5 has to change together with PLACES.
        Assert.Equal(5, Notes.Select(static note => note.msg.Split('|')[0]).Distinct().Count());
        Assert.All(Notes, static note => Assert.DoesNotContain("_", ModuleMessageBoard.TextOf(note.msg)));
    }

    [Fact]
    public void A_like_is_given_once_to_anybody()
    {
        Wait(moduleMsgBoard.GetMsgBoardContent(MAP, TREE));
        foreach (var note in Notes.ToArray())
        {
            int liked = note.liked;
            // Starts the first like without waiting, so that the second is asked for while the
            // first may still be under way. Both the second and the third must be refused: a note
            // with 4 likes ends with 5, not 6 or 7.
            var first = moduleMsgBoard.SetMsgBoardliked(MAP, TREE, note.playerId);
            Assert.False(Wait(moduleMsgBoard.SetMsgBoardliked(MAP, TREE, note.playerId)));
            Assert.True(Wait(first));
            Assert.False(Wait(moduleMsgBoard.SetMsgBoardliked(MAP, TREE, note.playerId)));
            Assert.Equal((liked + 1, 1), (note.liked, note.sign));
        }
    }

    [Fact]
    public void Likes_of_others_are_told_and_lead_to_rewards_in_their_order()
    {
        int before = moduleMsgBoard.GetMsgBoardBaseData()!.likedTotal;
        Let(() => Townspeople.Neighbour(Server.World, Townspeople.NOD).Ask(new ReqSetMsgBoardliked(MAP, TREE, Self)));
        Assert.Equal(before + 1, moduleMsgBoard.GetMsgBoardBaseData()!.likedTotal);
        Wait(moduleMsgBoard.GetMsgBoardData());
        Assert.Equal((before + 1, 1),
            (moduleMsgBoard.GetMsgBoardDetailData()!.likedTotal, moduleMsgBoard.GetMsgBoardDetailData()!.msgList.Single().newSign));
        int claimed = 0;
        while (Wait(moduleMsgBoard.GetMsgBoardReward())) claimed++;
        Assert.Equal(moduleTpl.msgBoardReward.Count(step => step.liked <= before + 1), claimed);
        // The claims go up the table step by step, so the last one claimed is at claimed - 1. This
        // needs at least one step within reach: with claimed at 0, the index would be -1 and
        // throw.
        Assert.Equal(moduleTpl.msgBoardReward[claimed - 1].id, moduleMsgBoard.GetMsgBoardBaseData()!.rewardId);
    }

    [Fact]
    public void The_server_closes_the_board_but_not_with_a_message_that_was_cut_off()
    {
        Let(() => Account.Connection!.SendLines("""["closeMsgBoard"]"""));
        Assert.Equal(1, moduleMsgBoard.GetMsgBoardBaseData()!.isOpen);
        Let(() => Account.Push(new RespCloseMsgBoard()));
        Assert.Equal(0, moduleMsgBoard.GetMsgBoardBaseData()!.isOpen);
    }

    /// <summary>
    /// Each row spoils one thing in the pair that the last assert hangs up: the board, the map, the
    /// order, the word's id, or the word itself, which is missing.
    /// </summary>
    [Theory]
    [InlineData(MAP, "1", "3901", "3931")]
    [InlineData("2", TREE, "3901", "3931")]
    [InlineData(MAP, TREE, "3931", "3901")]
    [InlineData(MAP, TREE, "3901", "9999")]
    [InlineData(MAP, TREE, "3901")]
    public void Only_a_sentence_with_a_word_hangs_on_a_board(string map, string board, params string[] msgs)
    {
        Assert.False(Wait(moduleMsgBoard.SetMsgBoardContent(map, board, msgs)));
        Assert.True(Wait(moduleMsgBoard.SetMsgBoardContent(MAP, TREE, ["3901", "3931"])));
    }

    [Fact]
    public void What_the_window_shows_is_what_hangs_there()
    {
        Wait(moduleMsgBoard.GetMsgBoardContent(MAP, TREE));
        string old = moduleMsgBoard.GetSelfContent(MAP, TREE)!;
        var sentences = moduleMsgBoard.GetSentenceList(MAP);
        var words = moduleMsgBoard.GetWordListByType(MAP, 2);
        var window = Opened<MsgBoardEditView>(static () => MsgBoardEditView.Show(MAP, TREE));
        Assert.Equal(ModuleMessageBoard.TextOf(old), window.lbl_content.Value);
        var dice = new Random(7);
        for (int i = 0; i < 60; i++)
        {
            window.SetContent(dice.Next(2) == 0 ? sentences[dice.Next(sentences.Length)] : words[dice.Next(words.Length)]);
            if (i % 7 == 0) window.SelectWordType(MAP, dice.Next(5));
            Step();
        }
        // Chooses a sentence that the old note doesn't begin with. After the random picks the
        // window could be back at the old content, and the last assert would fail.
        window.SetContent(sentences.First(row => !old.StartsWith(row.id, StringComparison.Ordinal)));
        string shown = window.lbl_content.Value;
        Tap(window.btn_save);
        Opened<MsgBoardPublishView>();
        Assert.Equal(shown, ModuleMessageBoard.TextOf(moduleMsgBoard.GetSelfContent(MAP, TREE)!));
        Assert.NotEqual(old, moduleMsgBoard.GetSelfContent(MAP, TREE));
    }

    [Fact]
    public void Neighbours_come_by_and_like_what_is_new()
    {
        Assert.True(Wait(moduleMsgBoard.SetMsgBoardContent(MAP, TREE, ["3901", "3931"])));
        int before = moduleMsgBoard.GetMsgBoardBaseData()!.likedTotal;
        Server.World.Ahead += TimeSpan.FromHours(7);
        for (int who = 0; who < Townspeople.NeighbourCount; who++)
            HabitAttribute.Run(Townspeople.Neighbour(Server.World, who));
        Step(10);
        // Nobody can like a note twice, so the neighbours can add at most one like each.
        Assert.InRange(moduleMsgBoard.GetMsgBoardBaseData()!.likedTotal, before + 2, before + Townspeople.NeighbourCount);
        Wait(moduleMsgBoard.GetMsgBoardContent(MAP, TREE));
        Assert.Equal(MsgBoardContent.PLACES, Notes.Count());
    }
}
