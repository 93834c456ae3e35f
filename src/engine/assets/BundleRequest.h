#pragma once
#include "engine/assets/Hash128.h"
#include "engine/net/FileDownload.h"

class Bundle;

// What requests for a bundle end with. The bundle is open then.
class BundleReply {
public:
    virtual ~BundleReply() = default;
    const Ptr<Bundle>& GetBundle() const { return m_bundle; } // none after an error

protected:
    Ptr<Bundle> m_bundle;
};

// Always asks the server, and keeps the bundle in memory.
class BundleRequest : public WebRequest, public BundleReply {
public:
    explicit BundleRequest(std::string_view url) : WebRequest("GET", url) {}

protected:
    std::string Complete() override;
};

// Takes the bundle from the cache if it is there and whole. Otherwise it is downloaded into the cache, from where an earlier
// attempt has stopped.
class CachedBundleRequest : public FileDownload, public BundleReply {
public:
    CachedBundleRequest(std::string_view url, Hash128 hash);
    CachedBundleRequest(std::string_view url, uint32_t version) : CachedBundleRequest(url, Hash128{0, version}) {}

protected:
    std::string Complete() override;
};
