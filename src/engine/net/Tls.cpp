#include "engine/net/Tls.h"

#include <memory>
#include <mutex>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

// Threads that use the library end with the program, and may do so after its own clean-up would have run.
static const bool staysToTheEnd = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

static std::mutex mutex;
static std::shared_ptr<const ProofJudge> currentJudge;

static std::string SubjectOf(X509* certificate)
{
    std::unique_ptr<BIO, decltype(&BIO_free)> out(BIO_new(BIO_s_mem()), BIO_free);
    X509_NAME_print_ex(out.get(), X509_get_subject_name(certificate), 0, XN_FLAG_SEP_CPLUS_SPC);
    char* text = nullptr;
    const long length = BIO_get_mem_data(out.get(), &text);
    return std::string(text, size_t(length));
}

static std::string PublicKeyOf(X509* certificate)
{
    const ASN1_BIT_STRING* key = X509_get0_pubkey_bitstr(certificate);
    std::string hex;
    for (int i = 0; i < ASN1_STRING_length(key); ++i) {
        const unsigned char byte = ASN1_STRING_get0_data(key)[i];
        hex += "0123456789ABCDEF"[byte >> 4];
        hex += "0123456789ABCDEF"[byte & 15];
    }
    return hex;
}

static ServerProof::Problem ProblemOf(int error)
{
    switch (error) {
    case X509_V_ERR_CERT_NOT_YET_VALID:
    case X509_V_ERR_CERT_HAS_EXPIRED: return ServerProof::NotTimeValid;
    case X509_V_ERR_CERT_REVOKED: return ServerProof::Revoked;
    case X509_V_ERR_CERT_SIGNATURE_FAILURE: return ServerProof::NotSignatureValid;
    case X509_V_ERR_DEPTH_ZERO_SELF_SIGNED_CERT:
    case X509_V_ERR_SELF_SIGNED_CERT_IN_CHAIN: return ServerProof::UntrustedRoot;
    case X509_V_ERR_UNABLE_TO_GET_CRL: return ServerProof::RevocationStatusUnknown;
    case X509_V_ERR_UNABLE_TO_GET_ISSUER_CERT:
    case X509_V_ERR_UNABLE_TO_GET_ISSUER_CERT_LOCALLY:
    case X509_V_ERR_UNABLE_TO_VERIFY_LEAF_SIGNATURE: return ServerProof::PartialChain;
    default: return ServerProof::OtherProblem;
    }
}

// Lets the verification go on after a problem, so that the judge sees them all.
static int NoteProblem(int sound, X509_STORE_CTX* store)
{
    if (!sound)
        static_cast<std::vector<ServerProof::Problem>*>(X509_STORE_CTX_get_app_data(store))
            ->push_back(ProblemOf(X509_STORE_CTX_get_error(store)));
    return 1;
}

static int Verify(X509_STORE_CTX* store, void* host)
{
    ServerProof proof;
    proof.host = *static_cast<const std::string*>(host);
    X509_STORE_CTX_set_app_data(store, &proof.problems);
    X509_STORE_CTX_set_verify_cb(store, NoteProblem);
    if (X509_verify_cert(store) <= 0 && proof.problems.empty()) proof.problems.push_back(ServerProof::OtherProblem);

    X509* own = X509_STORE_CTX_get0_cert(store);
    if (!own) return 0;
    proof.wrongHost =
        X509_check_host(own, proof.host.data(), proof.host.size(), 0, nullptr) != 1 && X509_check_ip_asc(own, proof.host.c_str(), 0) != 1;

    std::shared_ptr<const ProofJudge> judge;
    {
        std::lock_guard lock(mutex);
        judge = currentJudge;
    }
    bool accepted = proof.IsSound();
    if (judge) {
        STACK_OF(X509)* chain = X509_STORE_CTX_get0_chain(store);
        for (int i = 0; chain && i < sk_X509_num(chain); ++i) {
            X509* certificate = sk_X509_value(chain, i);
            proof.chain.push_back({SubjectOf(certificate), PublicKeyOf(certificate)});
            proof.complete = X509_check_issued(certificate, certificate) == X509_V_OK;
        }
        if (proof.chain.empty()) proof.chain.push_back({SubjectOf(own), PublicKeyOf(own)});
        accepted = (*judge)(proof);
    }
    const int refusal = proof.wrongHost ? X509_V_ERR_HOSTNAME_MISMATCH : X509_V_ERR_APPLICATION_VERIFICATION;
    X509_STORE_CTX_set_error(store, accepted ? X509_V_OK : refusal);
    return accepted;
}

void SetProofJudge(ProofJudge judge)
{
    std::lock_guard lock(mutex);
    currentJudge = judge ? std::make_shared<const ProofJudge>(std::move(judge)) : nullptr;
}

void CheckServerCertificates(ssl_ctx_st* context, const std::string& host)
{
    // The context may outlive whoever made it, in a pool of open connections, so it owns the name.
    static const int place = SSL_CTX_get_ex_new_index(
        0, nullptr, nullptr, nullptr, [](void*, void* name, CRYPTO_EX_DATA*, int, long, void*) { delete static_cast<std::string*>(name); });
    auto* name = new std::string(host);
    SSL_CTX_set_ex_data(context, place, name);
    SSL_CTX_set_verify(context, SSL_VERIFY_PEER, nullptr);
    SSL_CTX_set_cert_verify_callback(context, Verify, name);
}
