#pragma once
#include "app/assets/BundleResult.h"
#include "engine/core/Routine.h"
#include "engine/net/WebRequest.h"

class BundleManifest;
class Texture;

// A request for content, shared by the watch and by whoever waits for it.
struct WatchedRequest : Shared {
    bool IsOver() const { return !uwr || uwr->IsDone(); }
    bool HasAnswer() const { return uwr && uwr->IsDone() && uwr->Error().empty(); }
    std::string Error() const { return uwr ? uwr->Error() : "timeout"; }
    Routine Wait();

    // Once it is over.
    BundleResult GetBundle() const;
    Ptr<BundleManifest> TakeManifest() const; // closes the bundle around it
    Ptr<Texture> GetTexture() const;
    std::optional<int64_t> GetContentLength() const;

    Ptr<WebRequest> uwr; // none once it was given up
    double lastActivityTime = 0;
    bool isResumed = false;
    uint64_t received = 0; // when the watch looked last
};

// Downloads of content have no time-out of their own, since a large one may take any time. The watch gives up those that
// stand still.
class StallWatch {
public:
    static constexpr double WWW_TIMEOUT = 30;                     // s
    static constexpr double WWW_TIMEOUT_ON_APPLICATION_PAUSE = 5; // few connections survive the background

    Ptr<WatchedRequest> Add(Ptr<WebRequest> request);
    void Check(); // in every frame
    void NoteResume();
    void GiveUpAll();
    const List<Ptr<WatchedRequest>>& GetList() const { return m_requests; }

private:
    List<Ptr<WatchedRequest>> m_requests;
};
