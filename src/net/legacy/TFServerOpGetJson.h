#pragma once
#include "net/TFServerOpBase.h"

// An operation that only asks.
class TFServerOpGetJson : public TFServerOpBase {
public:
    TFServerOpGetJson(std::string url, TFServer::JsonResponseHandler handler);

private:
    void ExecuteInternal() override;

    TFServer::JsonResponseHandler m_handler;
};
