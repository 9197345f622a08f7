namespace Town;

/// <summary>Where the water comes from.</summary>
[ForBuildings(BuildType.IceFloesEnter)]
public class BuildIceFloesEnterGameObject : BuildBaseIceFloesGameObject
{
    protected override Waterway.Kind Kind => Waterway.Kind.Entrance;

    protected override void OnStarted()
    {
        isPass = true;
        outputDirection = GetOpenDirections().FirstOrDefault(Sides.NONE);
        Log.Info($"============================ ice floes enter set to map {GetID()}");
        moduleMap.SetIceFloesEnterGameObject(this);
    }

    /// <summary>Always false: water that comes from here never comes back.</summary>
    public override bool CheckPass(bool isChange, bool checkStatus) => false;

    /// <summary>Lets the water run, after a load or when the spring has moved.</summary>
    public void StartCheckPass()
    {
        Log.Info($"~~~~~~~ Check ice floes pass status for {GetID()}");
        moduleMap.UpdateStream(checkStatus: !moduleOtherUser.Viewing);
    }

    public override void Clear()
    {
        moduleMap?.RemoveIceFloesEnterGameObject(GetID());
        base.Clear();
    }
}
