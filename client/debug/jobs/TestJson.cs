namespace Town;

/// <summary>Reads the text that it was given as if it were a reply.</summary>
[ForScripts]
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
