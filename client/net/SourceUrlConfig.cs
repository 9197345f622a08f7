namespace Town;

/// <summary>One game server that a tester may choose.</summary>
public struct ServerConfig
{
    public string url, socketIP;
    public int socketPort;
}

/// <summary>The addresses that a build was made for.</summary>
[ForScripts]
public sealed class SourceUrlConfig
{
    public ServerConfig test_server, google_play_server, appstore_server;
    public string google_play_source_url, google_play_source_cdn_url, google_play_test_source_url;
    public string appstore_source_url, appstore_source_cdn_url, appstore_test_source_url;
    public ServerConfig[] debug_servers;
}
