/*
 * Puts hand-filled ServerProofs before one CertificateInfo and compares the verdict of Accepts
 * with the one in the table, so neither a connection nor a real certificate is needed.
 */
#include "net/CertificatePinning.h"

#include <gtest/gtest.h>

TEST(CertificatePinning, OnlyKnownKeysSpeakForTheGamesServers)
{
    // The host game.larkspur.test is pinned to the key AA below the authority key CC. The forged
    // certificate and the impostor keep the right subject and differ in the key alone, so a
    // verdict based on names would let them pass.
    const CertificateInfo info{"*.larkspur.test", "AA", "CC", {"game.larkspur.test"}};
    const ServerProof::Certificate own{"CN=*.larkspur.test", "AA"}, foreign{"CN=*.other.test", "AA"}, forged{"CN=*.larkspur.test", "BB"};
    const ServerProof::Certificate authority{"O=X, CN=Starfield Services Root Certificate Authority - G2", "CC"},
        impostor{authority.subject, "DD"};
    using Problems = std::vector<ServerProof::Problem>;
    struct Case {
        const char* name;
        const char* host;
        std::vector<ServerProof::Certificate> chain;
        Problems problems;
        bool accepted;
    };
    // NotTimeValid is forgiven for the pinned host when the chain holds AA and CC, but not when DD
    // takes the place of CC. RevocationStatusUnknown is not forgiven even with the right chain.
    // For content.test, which is not pinned, a foreign name passes as long as no problem is
    // reported.
    for (const Case& c : {
             Case{"the pinned key", "game.larkspur.test", {own, authority}, {}, true},
             {"another name", "game.larkspur.test", {foreign, authority}, {}, false},
             {"another key", "game.larkspur.test", {forged, authority}, {}, false},
             {"expired, from the known authority", "game.larkspur.test", {own, authority}, {ServerProof::NotTimeValid}, true},
             {"expired, from an impostor", "game.larkspur.test", {own, impostor}, {ServerProof::NotTimeValid}, false},
             {"only its revocation is unknown", "game.larkspur.test", {own, authority}, {ServerProof::RevocationStatusUnknown}, false},
             {"another host", "content.test", {foreign}, {}, true},
             {"another host, expired", "content.test", {foreign}, {ServerProof::NotTimeValid}, false},
             {"nothing", "game.larkspur.test", {}, {}, false},
         }) {
        ServerProof proof;
        proof.host = c.host;
        proof.chain = c.chain;
        proof.problems = c.problems;
        proof.complete = true;
        EXPECT_EQ(info.Accepts(proof), c.accepted) << c.name;
    }
}
