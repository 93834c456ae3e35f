#pragma once
#include "engine/core/Routine.h"
#include "net/legacy/TFWebFileServer.h"

// A file server whose callbacks wait for a routine of its owner, so they run at a place in the frame that the owner knows.
class SQWebFileClient : public TFWebFileServer {
public:
    class RoutineExecutor {
    public:
        virtual ~RoutineExecutor() = default;
        virtual RoutineHandle StartRoutine(Routine routine) = 0;
    };

    explicit SQWebFileClient(Ptr<RoutineExecutor> executor) : m_executor(std::move(executor)) {}

    void GetFile(const std::string& uri, const Headers& headers, Coding coding, FileCallbackHandler callback) override;
    void SaveFile(const std::string& uri, const std::string& contents, const Headers& headers, FileCallbackHandler callback) override;
    void DeleteFile(const std::string& uri, const Headers& headers, FileCallbackHandler callback) override;

private:
    FileCallbackHandler BeginOperation(FileCallbackHandler callback);
    Routine ProcessCallbacks();

    Ptr<RoutineExecutor> m_executor;
    RoutineHandle callbackProcessor;
    List<Callback<>> callbackQueue;
    int opCount = 0; // begun and not yet handed back
};
