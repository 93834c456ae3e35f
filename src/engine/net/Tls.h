#pragma once
#include <functional>
#include <string>
#include <vector>

struct ssl_ctx_st;

// What a server showed to prove who it is, for a judge that knows more than the system's list of authorities.
struct ServerProof {
    enum Problem {
        NotTimeValid = 1,
        Revoked = 4,
        NotSignatureValid = 8,
        UntrustedRoot = 32,
        RevocationStatusUnknown = 64,
        PartialChain = 65536,
        OtherProblem = 1 << 30
    };
    struct Certificate {
        std::string subject;   // "CN=*.example.com, O=Example"
        std::string publicKey; // its DER bytes as upper-case hexadecimal
    };
    std::string host;
    std::vector<Certificate> chain; // the server's own certificate first
    std::vector<Problem> problems;  // of the chain, by the system's verification
    bool wrongHost = false;
    bool complete = false; // the chain reaches a self-signed authority, whatever else is wrong
    bool IsSound() const { return problems.empty() && !wrongHost; }
};

// Replaces the system's verdict for all encrypted connections. Runs on a network thread, so it may read only what it brought along.
using ProofJudge = std::function<bool(const ServerProof&)>;
void SetProofJudge(ProofJudge judge);

// Makes every connection of the context ask the judge, or the system if there is none.
void CheckServerCertificates(ssl_ctx_st* context, const std::string& host);
