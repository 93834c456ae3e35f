#pragma once
#include "localserver/Request.h"

#include <string>

// The number that a session's requests are signed with follows from its cookie, so that nothing needs to be kept.
std::string NonceOf(const std::string& cookie);

std::string Sign(Fields fields, const std::string& nonce, const std::string& clientKey);

// "" when the request is signed as the game does it, otherwise what is wrong.
std::string CheckSignature(const Request& request, const std::string& clientKey);
