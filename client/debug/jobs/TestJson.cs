namespace Town;

/// <summary>Reads a text that was given to it as a reply.</summary>
public sealed class TestJson : Component
{
    public TextAsset test_json_string;

    protected override void OnCreated() => Json.Read<RpData>(test_json_string.Text);

    sealed class RpData
    {
        public int code;
        public Newtonsoft.Json.Linq.JToken? data;
    }
}
