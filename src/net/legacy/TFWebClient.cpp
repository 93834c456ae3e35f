#include "net/legacy/TFWebClient.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "engine/core/Text.h"
#include "net/legacy/CookieContainer.h"
#include "net/SpindleNetworkManager.h"

void TFWebClient::Send(
    std::string_view method, const std::string& url, const WebRequest::Fields& headers, std::string body, Callback<WebRequest&> ended) const
{
    const Ptr<WebRequest> request = New<WebRequest>(method, url);
    request->SetBody(std::move(body));
    request->SetTimeout(SpindleNetworkManager::kTimeout);
    request->SetHeader("User-Agent", SpindleNetworkManager::kUserAgent);
    for (const auto& [name, value] : headers) request->SetHeader(name, value);
    if (const std::string known = cookies ? cookies->HeaderFor(url) : ""; !known.empty()) request->SetHeader("Cookie", known);

    request->Send([cookies = cookies, ended](WebRequest& done) {
        for (const auto& [name, value] : done.Headers())
            if (cookies && EqualIgnoringCase(name, "Set-Cookie")) cookies->Keep(done.Url(), value);
        ended(done);
    });
}

bool TFWebClient::HasFailed(const WebRequest& request)
{
    return request.IsNetworkError() || (request.Status() >= 300 && request.Status() != 400);
}

WebRequest::Fields TFWebClient::VersionHeaders()
{
    return {{"X-LR-Client-Version", SpindleLoadingUtils::clientNativeVersion()},
        {"X-LR-Client-Build-CL", SpindleLoadingUtils::clientBuildVersion()}};
}
