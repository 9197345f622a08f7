/*
 * Plays 600 rounds of random taps on buttons and beds while refusals are armed again and again,
 * then lets everything settle and compares the client with the server's garden. What the client
 * showed ahead of an answer has to be taken back when that answer is a refusal, or plants, seeds
 * or beds will differ at the end.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>An impatient player in a garden whose server refuses every fifth request.</summary>
public sealed class GardenTroubleTests : GardenTest
{
    static readonly string[] Buttons = ["btnBuild", "btn_speed_gem", "btn_speed_item", "btn_seed", "btn_plant", "btnUse", "btn_ok",
        "btn_cancel", "btn_store", "btnClose", "btn_close", "btn_garden_storage", "obj_seed", "obj_plant", "obj_pollen", "btn_compose"];

    [Theory]
    [InlineData(2)]
    [InlineData(17)]
    public void Nothing_stays_that_the_server_did_not_grant(int seed)
    {
        // A fixed seed makes the same choices in each run, so a failure can be looked for again.
        var dice = new Random(seed);
        foreach (string tea in (string[])["2001", "2002", "2003"]) Account.Give(tea, 500);
        for (int i = 0; i < 600; i++)
        {
            if (i % 5 == 0) Server.Faults.Next("", Fault.Refuse(7));
            // Half the rounds tap a button, one in eight holds a bed and three in eight click one.
            if (dice.Next(2) == 0) TapAnything(dice);
            else if (Beds[dice.Next(Beds.Length)] is var bed && dice.Next(4) == 0) bed.OnHold();
            else bed.OnClick();
            Step(dice.Next(1, 40));
            // Fifteen jumps of 20 minutes, five hours in all, let stages end during play.
            if (i % 40 == 0) Server.World.Ahead += TimeSpan.FromMinutes(20);
        }
        while (Server.Faults.Held > 0) Step();
        while (!Wait(moduleNet.SendAsync(new ReqCheckGardenStatus()))) { } // uses up the refusals that are left
        MapCameraController.instance.CancelMovePlant();
        GUIManager.Instance.HideLayouts([LayoutType.GardenMenuView]);
        Step(60 * 20);

        Assert.True(Wait(moduleGarden.GetGardenBaseData()));
        var truth = Truth.All();
        // Sorted, since only the content has to agree, not the order.
        Assert.Equal(truth.plants.Select(Look).Order(), moduleGarden.GetPlantDatas()!.Select(Look).Order());
        Assert.Equal(truth.seeds.Select(static seed => $"{seed.gId} {seed.stack}").Order(),
            moduleGarden.GetSeedDatas()!.Select(static seed => $"{seed.gId} {seed.stack}").Order());
        foreach (var bed in Beds)
        {
            string? plant = truth.cultivationFields.First(field => field.itemId == $"{bed.GetID()}").plantGid;
            // An empty bed may be null on one side and an empty text on the other; both count as
            // the same.
            Assert.Equal(plant ?? "", bed.plant_data?.gId ?? "");
            Assert.False(bed.isWaitingCollect);
            Assert.Equal(plant is { Length: > 0 }, bed.hasPlant);
        }

        static string Look(RespGarden.PlantData plant) => $"{plant.gId} {plant.plantId} {plant.status} {plant.leftCost} {plant.endTime}";
    }

    void TapAnything(Random dice)
    {
        var seen = Scene.Find("UICanvas")!.All<EventListener>()
            .Where(static button => Buttons.Contains(button.Node.Name) && button.Node.Active).ToArray();
        if (seen is []) return;
        var node = seen[dice.Next(seen.Length)].Node;
        EventListener.Get(node).onClick?.Invoke(node);
    }
}
