namespace Town;

/// <summary>What stands there before anything is loaded. A restart builds it anew.</summary>
public static class FirstScene
{
    public static void Build()
    {
        MapScene.Build();
        var startup = new Node("Startup");
        var dialog = new Node("StartUpConfirmView", startup).Add<StartUpConfirmView>();
        startup.Add<StartUp>().startup_confirm_dialog = dialog;
    }
}
