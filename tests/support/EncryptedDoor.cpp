#include "tests/support/EncryptedDoor.h"

#include "engine/core/Hash.h"
#include "engine/core/Text.h"

#include <csignal>
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <unistd.h>

namespace {
struct Identity {
    std::shared_ptr<EVP_PKEY> key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    std::shared_ptr<X509> certificate{X509_new(), X509_free};
};
}

static constexpr int kLookEvery = 5; // ms, whether the door is to close

// Without an issuer it is an authority.
static Identity Certify(const std::string& name, const Identity* issuer, bool isExpired)
{
    Identity made;
    X509* certificate = made.certificate.get();
    X509_set_version(certificate, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), issuer ? 2 : 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -7200);
    X509_gmtime_adj(X509_getm_notAfter(certificate), isExpired ? -3600 : 3600);
    X509_set_pubkey(certificate, made.key.get());
    const auto* text = reinterpret_cast<const unsigned char*>(name.c_str());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC, text, -1, -1, 0);
    if (!issuer) {
        X509_EXTENSION* mayIssue = X509V3_EXT_conf_nid(nullptr, nullptr, NID_basic_constraints, "critical,CA:TRUE");
        X509_add_ext(certificate, mayIssue, -1);
        X509_EXTENSION_free(mayIssue);
    }
    const Identity& signer = issuer ? *issuer : made;
    X509_set_issuer_name(certificate, X509_get_subject_name(signer.certificate.get()));
    X509_sign(certificate, signer.key.get(), EVP_sha256());
    return made;
}

static std::string KeyOf(const Identity& identity)
{
    unsigned char bytes[200], *end = bytes;
    i2d_PublicKey(identity.key.get(), &end);
    return ToUpper(Hex(std::string(bytes, end)));
}

static std::string PemOf(const Identity& identity)
{
    const std::shared_ptr<BIO> out(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_X509(out.get(), identity.certificate.get());
    char* text = nullptr;
    const long length = BIO_get_mem_data(out.get(), &text);
    return std::string(text, size_t(length));
}

static sockaddr_in Loopback(int port) { return {AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}}; }

EncryptedDoor::EncryptedDoor(int portBehind, const Certificates& certificates)
    : m_context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free), m_portBehind(portBehind)
{
    const Identity authority = Certify(certificates.authority, nullptr, false);
    const Identity server = Certify(certificates.host, &authority, certificates.isExpired);
    authorityPem = PemOf(authority);
    authorityKey = KeyOf(authority);
    serverKey = KeyOf(server);
    SSL_CTX_use_certificate(m_context.get(), server.certificate.get());
    SSL_CTX_use_PrivateKey(m_context.get(), server.key.get());
    SSL_CTX_add1_chain_cert(m_context.get(), authority.certificate.get());

    std::signal(SIGPIPE, SIG_IGN); // a client that refuses the certificate just hangs up
    sockaddr_in address = Loopback(0);
    socklen_t size = sizeof address;
    m_listener = socket(AF_INET, SOCK_STREAM, 0);
    bind(m_listener, reinterpret_cast<sockaddr*>(&address), size);
    listen(m_listener, 4);
    getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size);
    m_port = ntohs(address.sin_port);
    m_thread = std::thread([this] { Listen(); });
}

EncryptedDoor::~EncryptedDoor()
{
    m_isOpen = false;
    m_thread.join();
    close(m_listener);
}

void EncryptedDoor::Listen()
{
    std::vector<std::jthread> guests;
    for (pollfd knock{m_listener, POLLIN}; m_isOpen;)
        if (poll(&knock, 1, kLookEvery) > 0)
            guests.emplace_back([this, outside = accept(m_listener, nullptr, nullptr)] { Serve(outside); });
}

// Passes bytes both ways until either side has gone.
void EncryptedDoor::Serve(int outside)
{
    const std::shared_ptr<SSL> tls(SSL_new(m_context.get()), SSL_free);
    SSL_set_fd(tls.get(), outside);
    const int inside = socket(AF_INET, SOCK_STREAM, 0);
    const sockaddr_in address = Loopback(m_portBehind);
    bool isUp = SSL_accept(tls.get()) == 1 && connect(inside, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    char bytes[16384]; // a whole record, so that none stays half read
    for (pollfd sides[] = {{outside, POLLIN}, {inside, POLLIN}}; isUp && m_isOpen;) {
        if (poll(sides, 2, kLookEvery) <= 0) continue;
        const bool isInward = sides[0].revents != 0;
        const int count = isInward ? SSL_read(tls.get(), bytes, sizeof bytes) : int(read(inside, bytes, sizeof bytes));
        isUp = count > 0 && (isInward ? write(inside, bytes, size_t(count)) : SSL_write(tls.get(), bytes, count)) == count;
    }
    close(inside);
    close(outside);
}
