namespace Town;

/// <summary>Keeps a plain array as JSON text: {"Items":[3,5,8]}.</summary>
public static class JsonHelper
{
    sealed class Wrapper<T>
    {
        public T[] Items = [];
    }

    public static string ToJson<T>(T[] array, bool prettyPrint = false) => Json.Write(new Wrapper<T> { Items = array }, prettyPrint);

    public static T[] FromJson<T>(string json) => Json.Read<Wrapper<T>>(json)?.Items ?? [];
}
