#pragma once
#include "engine/net/Tls.h"

#include <string>

// With pinning on, the game's own servers must show a known key. All other hosts are left to the system.
struct CertificateInfo {
    std::string domain; // "*.example.com"
    std::string certPublicKey, caPublicKey;
    std::vector<std::string> hosts; // that are judged

    bool Accepts(const ServerProof& proof) const;
};

// Installs the check with the keys of the settings. The switch is a tunable and may come later.
void InitSslPinning();
void SetSslPinning(bool enabled);
