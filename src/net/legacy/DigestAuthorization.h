#pragma once
#include <optional>
#include <string>

// The "Authorization" header that answers a server's "WWW-Authenticate", for a user without a password.
// None unless that is a Digest challenge with a nonce and an opaque value.
std::optional<std::string> GenerateAuthHeader(
    const std::string& challenge, const std::string& username, const std::string& method, const std::string& url);
