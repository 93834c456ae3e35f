#include "net/CertificatePinning.h"

#include "engine/net/WebRequest.h"
#include "net/SQSettings.h"

#include <algorithm>
#include <atomic>

static const char CA_CERTIFICATE_CN[] = "CN=Starfield Services Root Certificate Authority - G2";

static std::atomic<bool> s_isEnabled = false; // connections are judged on network threads

void SetSslPinning(bool enabled) { s_isEnabled = enabled; }

void InitSslPinning()
{
    const CertificateInfo info{
        .domain = SQSettings::PINNED_DOMAIN(),
        .certPublicKey = SQSettings::PINNED_KEY(),
        .caPublicKey = SQSettings::PINNED_AUTHORITY_KEY(),
        .hosts = {SQSettings::SERVER_DOMAIN_NAME(), HostOfUrl(SQSettings::FF_SERVER_URL())},
    };
    SetProofJudge([info](const ServerProof& proof) { return s_isEnabled ? info.Accepts(proof) : proof.IsSound(); });
}

static bool Names(const ServerProof::Certificate& certificate, const std::string& name)
{
    return certificate.subject.find(name) != std::string::npos;
}

bool CertificateInfo::Accepts(const ServerProof& proof) const
{
    if (std::find(hosts.begin(), hosts.end(), proof.host) == hosts.end()) return proof.IsSound();
    if (proof.chain.empty() || certPublicKey.empty()) return false;
    if (!Names(proof.chain[0], "CN=" + domain) || proof.chain[0].publicKey != certPublicKey) return false;
    if (proof.IsSound()) return true;

    // Whatever else is wrong with the chain, it may pass if it leads to the known authority.
    const auto authority =
        std::find_if(proof.chain.begin(), proof.chain.end(), [](const auto& certificate) { return Names(certificate, CA_CERTIFICATE_CN); });
    if (authority == proof.chain.end() || authority->publicKey != caPublicKey || !proof.complete) return false;
    // But not if the only problem is that nobody could say whether a certificate was revoked.
    return std::any_of(
        proof.problems.begin(), proof.problems.end(), [](auto problem) { return problem != ServerProof::RevocationStatusUnknown; });
}
