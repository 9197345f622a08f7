using System.Security.Cryptography;
using System.Text;

namespace Town;

/// <summary>
/// Code signing: scripts from an update run only if they are in a list that the publisher has signed. The public key comes with the
/// client as Lua/publisher.pem; the signature lies beside the list:
/// openssl dgst -sha256 -sign private.pem -out update_file_list.sig update_file_list
/// </summary>
[ClosedToScripts]
static class ScriptSignature
{
    /// <param name="path">Below the update folder.</param>
    public static bool Holds(byte[] script, string path)
    {
        var files = FileManager.Instance;
        string key = files.ReadAllTextByFullPath(files.GetReadOnlyPath() + "Lua/publisher.pem");
        byte[] list = Read(FileItem.LIST_FILE), signature = Read(FileItem.SIGNATURE_FILE);
        if (key != "" && signature.Length > 0)
        {
            using var publisher = ECDsa.Create();
            publisher.ImportFromPem(key);
            if (publisher.VerifyData(list, signature, HashAlgorithmName.SHA256, DSASignatureFormat.Rfc3279DerSequence)
                    && FileItem.ReadList(Encoding.UTF8.GetString(list)).Values
                        .Any(item => item.path == path && item.md5 == FileItem.Digest(script)))
                return true;
        }
        Log.Error($"{path} isn't in a signed list, so the script that came with the game is used");
        return false;

        byte[] Read(string name) => files.ReadAllBytesByFullPath(files.GetWriteablePath() + "Update/" + name);
    }
}
