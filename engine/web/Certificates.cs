using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Engine;

/// <summary>The one rule for the certificates of servers, for every connection of the program.</summary>
public static class Certificates
{
    /// <summary>Only when the chain leads to a trusted root and the name is that of the host.</summary>
    public static bool Accept(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None;
}
