#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Makes sure that the expansion file is there, for builds whose store ships the content beside the game. It destroys itself afterwards.
class ZQXOBBDownloader : public ZQXSingleton<ZQXOBBDownloader> {
    COMPONENT(ZQXOBBDownloader, ZQXSingleton<ZQXOBBDownloader>)
public:
    static constexpr const char* kStoreClass = "ExpansionFileDownloader"; // of the native layer

    using DoneCallback = Callback<bool, const std::string&>; // whether it is there, the error
    void DownloadOBB(DoneCallback done) { StartRoutine(WaitForFile(std::move(done))); }
    void DestroySelf();

private:
    Routine WaitForFile(DoneCallback done);
};
