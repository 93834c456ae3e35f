#pragma once
#include "net/TFServerOpBase.h"

// An operation of the older web client, whose reply stays a text.
class TFServerOpPostString : public TFServerOpBase {
public:
    TFServerOpPostString(Ptr<TFServer> server, std::string url, Value payload, TFServer::JsonStringHandler handler)
        : TFServerOpBase(std::move(url)), server(std::move(server)), payload(std::move(payload)), m_handler(std::move(handler))
    {
    }

private:
    void ExecuteInternal() override { server->PostToString(url, payload, GetStringHandler(m_handler)); }

    Ptr<TFServer> server;
    Value payload;
    TFServer::JsonStringHandler m_handler;
};
