#pragma once
#include "localserver/Request.h"

class LocalServer;
class Value;

// A second phone of the same player. It asks as the game does, and the answer is there when Ask returns.
//
//     OtherPhone phone(game.server);
//     phone.SignIn();
//     phone.Ask("postcards/claim/", {{{"postcard_id", "5"}}});
class OtherPhone {
public:
    explicit OtherPhone(const LocalServer& server);
    void SignIn();
    Value Ask(const std::string& path, Fields fields = {}) const; // the body; null when it is none

private:
    Value Fetch(const std::string& path, const std::string& form, std::string* headers = nullptr) const;

    const LocalServer& m_server;
    std::string m_cookie;
};
