#pragma once
#include "localserver/LocalServer.h"

// A reply that the local server would never give by itself. Each of the `headers` ends with "\r\n".
inline Fault RawReply(int status, const std::string& body, const std::string& headers = "")
{
    return Fault::Raw("HTTP/1.1 " + std::to_string(status) + " X\r\nConnection: close\r\n" + headers + "\r\n" + body);
}
