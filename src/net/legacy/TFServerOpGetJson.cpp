#include "net/legacy/TFServerOpGetJson.h"

#include "net/ICMultiplayer.h"

TFServerOpGetJson::TFServerOpGetJson(std::string url, TFServer::JsonResponseHandler handler)
    : TFServerOpBase(std::move(url)), m_handler(std::move(handler))
{
}

void TFServerOpGetJson::ExecuteInternal()
{
    TFServer::GetToJSON(url, Bind(this, [deliver = GetResponseHandler(m_handler)](TFServerOpGetJson& self, const Value& reply, int status) {
        if (status != 0) return deliver(reply, status);
        ICMultiplayer::ForceEndBlockOf(self);
        self.Lose(false);
    }));
}
