#pragma once
#include "engine/assets/Hash128.h"
#include "engine/net/WebRequest.h"

class Bundle;

// Downloaded bundles on disk, by the last part of their address and their content hash. The longest unused ones go first
// when it grows beyond a gigabyte.
class BundleCache {
public:
    static bool IsReady() { return true; }
    static bool IsCached(std::string_view urlOrName, Hash128 hash);
    static void RemoveOthers(std::string_view urlOrName, Hash128 keep);
    static void Clear();

    static std::string FileOf(std::string_view urlOrName, Hash128 hash); // whether it exists or not
    static void Shrink(uint64_t bytes = 1 << 30);
};

// A request whose reply is a bundle.
class BundleRequest : public WebRequest {
public:
    explicit BundleRequest(std::string_view url);      // past the cache
    BundleRequest(std::string_view url, Hash128 hash); // taken from the cache if it is there, else kept in it

    ~BundleRequest() override;

    const Ptr<Bundle>& GetBundle() const { return m_bundle; } // once it is done; none after an error

protected:
    bool Begin() override;
    std::string Complete() override;

private:
    std::string m_file;    // in the cache
    std::string m_problem; // with the bundle, not with the network
    Ptr<Bundle> m_bundle;
};
