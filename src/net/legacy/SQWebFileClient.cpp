#include "net/legacy/SQWebFileClient.h"

#include "engine/core/Guard.h"

void SQWebFileClient::GetFile(const std::string& uri, const Headers& headers, Coding coding, FileCallbackHandler callback)
{
    TFWebFileServer::GetFile(uri, headers, coding, BeginOperation(std::move(callback)));
}

void SQWebFileClient::SaveFile(const std::string& uri, const std::string& contents, const Headers& headers, FileCallbackHandler callback)
{
    TFWebFileServer::SaveFile(uri, contents, headers, BeginOperation(std::move(callback)));
}

void SQWebFileClient::DeleteFile(const std::string& uri, const Headers& headers, FileCallbackHandler callback)
{
    TFWebFileServer::DeleteFile(uri, headers, BeginOperation(std::move(callback)));
}

TFWebFileServer::FileCallbackHandler SQWebFileClient::BeginOperation(FileCallbackHandler callback)
{
    ++opCount;
    if (!callbackProcessor) callbackProcessor = m_executor->StartRoutine(ProcessCallbacks());
    return Bind(this, [callback](SQWebFileClient& self, const TFWebFileResponse& response) {
        self.callbackQueue.Add([callback, response] { callback(response); });
    });
}

Routine SQWebFileClient::ProcessCallbacks()
{
    co_await NextFrame();
    while (opCount > 0) {
        co_await NextFrame();
        for (const Callback<>& handBack : std::exchange(callbackQueue, {})) {
            --opCount;
            Guarded("a file's callback", [&] { handBack(); });
        }
    }
}
