/*
 * Watches running requests and turns finished ones into bundles, manifests, textures or sizes.
 * Check drops a request from the list once it is over, and gives up one that received no new bytes
 * within its limit. Giving up clears uwr, which is what ends Wait and makes Error answer
 * "timeout".
 */
#include "app/assets/StallWatch.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleRequest.h"
#include "engine/core/Numbers.h"
#include "engine/render/Texture.h"
#include "engine/system/Clock.h"

Routine WatchedRequest::Wait()
{
    if (!IsOver()) co_await Until([this] { return IsOver(); });
}

BundleResult WatchedRequest::GetBundle() const
{
    BundleResult result{.error = Error()};
    if (const auto* reply = dynamic_cast<const BundleReply*>(uwr.get())) result.bundle = reply->GetBundle();
    // Only an error of the file itself sets the trouble here; other failures keep the default and
    // are told by the error text.
    if (const Ptr<FileDownload> download = As<FileDownload>(uwr); download && download->FileErrorCode())
        result.trouble = download->IsDiskFull() ? DownloadTrouble::DiskFull : DownloadTrouble::DiskRefuses;
    return result;
}

Ptr<BundleManifest> WatchedRequest::TakeManifest() const
{
    static constexpr const char* ASSETBUNDLE_MANIFEST_KEY = "AssetBundleManifest";
    const Ptr<Bundle> bundle = GetBundle().bundle;
    if (!bundle) return nullptr;
    // The manifest has to be loaded before Close, while the bundle can still be read.
    Ptr<BundleManifest> manifest = bundle->Load<BundleManifest>(ASSETBUNDLE_MANIFEST_KEY);
    bundle->Close();
    return manifest;
}

Ptr<Texture> WatchedRequest::GetTexture() const { return HasAnswer() ? Texture::Decode(uwr->Data()) : nullptr; }

std::optional<int64_t> WatchedRequest::GetContentLength() const
{
    int64_t length = 0;
    // A missing header is parsed as empty text and gives no length, as does "-1"; "2048" gives
    // 2048.
    if (!HasAnswer() || !TryParseNumber(uwr->Header("Content-Length").value_or(""), length) || length < 0) return {};
    return length;
}

// Cleared before Abort, so the request already counts as over while it is being aborted.
static void GiveUp(WatchedRequest& request) { std::exchange(request.uwr, nullptr)->Abort(); }

Ptr<WatchedRequest> StallWatch::Add(Ptr<WebRequest> request)
{
    const auto watched = New<WatchedRequest>();
    watched->uwr = std::move(request);
    // The time counts from here, not from the sending.
    watched->lastActivityTime = Clock::Real();
    m_requests.Add(watched);
    return watched;
}

// It compares bytes, because the progress stays 0 for a reply of unknown length.
void StallWatch::Check()
{
    m_requests.RemoveIf([](const Ptr<WatchedRequest>& request) {
        if (request->IsOver()) return true;
        const double now = Clock::Real();
        const uint64_t received = request->uwr->BytesReceived();
        if (std::exchange(request->received, received) != received) request->lastActivityTime = now;
        // With the last bytes at 100 s, the first check from 130 s on gives up, or from 105 s on
        // after a resume.
        if (now - request->lastActivityTime < (request->isResumed ? WWW_TIMEOUT_ON_APPLICATION_PAUSE : WWW_TIMEOUT)) return false;
        GiveUp(*request);
        return true;
    });
}

void StallWatch::NoteResume()
{
    for (const Ptr<WatchedRequest>& request : m_requests)
        if (!std::exchange(request->isResumed, true)) request->lastActivityTime = Clock::Real();
}

void StallWatch::GiveUpAll()
{
    for (const Ptr<WatchedRequest>& request : std::exchange(m_requests, {}))
        if (!request->IsOver()) GiveUp(*request);
}
