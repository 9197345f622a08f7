using System.Security.Cryptography;

namespace Town;

/// <summary>
/// Downloaded scripts run only if their publisher signed them. The client brings the public key along as Lua/publisher.pem; beside
/// main.lua lies main.lua.sig, made with: openssl dgst -sha256 -sign private.pem -out main.lua.sig main.lua
/// </summary>
[ClosedToScripts]
static class ScriptSignature
{
    public static bool Holds(byte[] script, string path)
    {
        var files = FileManager.Instance;
        string key = files.ReadAllTextByFullPath(files.GetReadOnlyPath() + "Lua/publisher.pem");
        byte[] signature = files.ReadAllBytesByFullPath(path + ".sig");
        if (key != "" && signature.Length > 0)
        {
            using var publisher = ECDsa.Create();
            publisher.ImportFromPem(key);
            if (publisher.VerifyData(script, signature, HashAlgorithmName.SHA256, DSASignatureFormat.Rfc3279DerSequence)) return true;
        }
        Log.Error($"{path} is not signed by the publisher, the script that came with the game is used");
        return false;
    }
}
