namespace Client;

public sealed partial class GameManager
{
    /// <summary>A listed content file during an update: what is installed, and what it will be.</summary>
    public sealed class ContentFileInfo
    {
        public string fileName = "", md5 = "", size = "", remoteMd5 = "", remoteSize = "";

        /// <summary>The installed copy is current.</summary>
        public bool isUpdateCom;

        /// <summary>How a checkpoint lists it: as it lies on the device now. Nothing for a new file that has not come yet.</summary>
        internal string? Line =>
            isUpdateCom ? $"{fileName}|{remoteMd5}|{remoteSize}" : md5 != "" ? $"{fileName}|{md5}|{size}" : null;
    }
}
