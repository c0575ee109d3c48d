namespace Tests.Resources;

public class EncryptTests : EngineTest
{
    const string Key = BundleFolder.Identifier;

    [Fact]
    public void Texts_come_back_as_they_were()
    {
        foreach (string text in new[] { "", "12345678", "青云 print('x')\r\n", "\uFEFFmark" })
        {
            string hidden = EncryptHelper.DesEncrypt(text, Key);
            Assert.Equal((System.Text.Encoding.UTF8.GetByteCount(text) / 8 + 1) * 8, Convert.FromBase64String(hidden).Length);
            Assert.Equal(text, EncryptHelper.DesDecrypt(hidden + "\r\n", Key[..8] + "another end"));
            Assert.Equal(System.Text.Encoding.UTF8.GetBytes(text), EncryptHelper.DesDecryptToBytes(hidden, Key));
        }
        // what the published cipher makes of it, so that packed content stays readable
        Assert.Equal("zLdmPQSABL329I0+sJRS4g==", EncryptHelper.DesEncrypt("12345678", Key));
    }

    [Fact]
    public void What_cannot_be_decrypted_is_nothing()
    {
        Assert.Equal("", EncryptHelper.DesEncrypt("text", "7 chars"));
        Assert.Equal("", EncryptHelper.DesDecrypt(new byte[9], Key));
        Assert.Null(EncryptHelper.DesDecryptToBytes("not Base64!", Key));
        Assert.Null(EncryptHelper.DesDecryptToBytes("AAAA", Key));
        Assert.Throws<FormatException>(() => EncryptHelper.DesDecrypt("not Base64!", Key));
    }
}
