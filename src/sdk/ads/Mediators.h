#pragma once
#include "engine/core/Ptr.h"
#include "sdk/ads/AdsConfig.h"

// The programs of others that fetch and show ads. They answer with messages to "AdsEventsListener", never within a call.
class MediatorAdapter {
public:
    MediatorAdapter(AdMediator mediator, const AdsKeysConfig& keys) : m_mediator(mediator), m_keys(keys) {}
    virtual ~MediatorAdapter() = default;
    virtual void Init() = 0;
    virtual void SetUserInfo(const std::string& info) { m_userInfo = info; }
    virtual void Load(AdType type, float floorPrice) = 0;
    virtual void Show(AdType type, const std::string& placement) = 0;
    virtual bool IsAvailable(AdType type) const = 0;
    virtual void Dismiss(AdType type) {}
    AdMediator Mediator() const { return m_mediator; }

    // Each is started once; what it says of that decides whether it takes part.
    enum class State { Waiting, Ready, Skipped } state = State::Waiting;

protected:
    static Value Call(std::string_view method, const ValueList& arguments = {});
    const AdMediator m_mediator;
    const AdsKeysConfig& m_keys;
    std::string m_userInfo;
};

// The waterfall: networks are asked one after the other, the best paying first.
class MaxAdapter : public MediatorAdapter {
public:
    explicit MaxAdapter(const AdsKeysConfig& keys) : MediatorAdapter(AdMediator::MAX, keys) {}
    void Init() override;
    void SetUserInfo(const std::string& info) override;
    void Load(AdType type, float floorPrice) override;
    void Show(AdType type, const std::string& placement) override;
    bool IsAvailable(AdType type) const override;
    void HideBanner() const;
    GdprConsentStatus GetGdprConsentStatus() const;
    std::string GetCountry() const;

private:
    std::string EncodedInfo() const;
    bool m_hasAmazonBanners = false;
};

// Bids against the waterfall in real time.
class NimbusAdapter : public MediatorAdapter {
public:
    explicit NimbusAdapter(const AdsKeysConfig& keys) : MediatorAdapter(AdMediator::NIMBUS, keys) {}
    void Init() override;
    void Load(AdType type, float floorPrice) override;
    void Show(AdType type, const std::string& placement) override;
    bool IsAvailable(AdType type) const override;
    void Dismiss(AdType type) override;
};

// The wall of offers.
class TapjoyAdapter : public MediatorAdapter {
public:
    explicit TapjoyAdapter(const AdsKeysConfig& keys) : MediatorAdapter(AdMediator::TAPJOY, keys) {}
    void Init() override;
    void SetUserInfo(const std::string& info) override;
    void Load(AdType type, float floorPrice) override;
    void Show(AdType type, const std::string& placement) override;
    bool IsAvailable(AdType type) const override;
};

// Networks may know the player by the hash of his address, if he allows to be followed.
class InmobiAdapter {
public:
    explicit InmobiAdapter(Ptr<MaxAdapter> max) : m_max(std::move(max)) {}
    void SetUnifiedId();
    void LazySetUnifiedId(); // a few times more, until the phone says that it is set
    bool UnifiedIdStatus = false;

private:
    Ptr<MaxAdapter> m_max;
    int m_lazyPerformedCount = 0;
};

// For whom the game looks, as it has told the SDK: hashed keys with their values.
std::string GetAdKeywords();

// "k1&:&v1&,&k2&:&v2", as the phone sends what an ad has paid.
Map<std::string, std::string> ReadNativeMessage(const std::string& message);

// An address by which others may know the player: only its hash leaves the device. Empty for what is no address.
std::string HashOfEmail(const std::string& email);
