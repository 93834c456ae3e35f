#include "net/Multiplayer.h"
#include "engine/core/NotBuilt.h"

// Ends as lost as soon as it is sent.
class UnbuiltServerOp : public TFServerOp {
public:
    void Execute() override
    {
        NOT_BUILT();
        m_lost(false);
    }
    int Status() const override { return 0; }
    const std::string& Response() const override
    {
        static const std::string none;
        return none;
    }
};

Ptr<TFServerOp> Multiplayer::GetGrossRevenue(MessageCallback) { return New<UnbuiltServerOp>(); }
Ptr<TFServerOp> Multiplayer::GetPlayerProfile(MessageCallback) { return New<UnbuiltServerOp>(); }
Ptr<TFServerOp> Multiplayer::GetWrestlers(MessageCallback) { return New<UnbuiltServerOp>(); }
Ptr<TFServerOp> Multiplayer::GetPVEProgress(MessageCallback) { return New<UnbuiltServerOp>(); }
Ptr<TFServerOp> Multiplayer::GetPerkR43(MessageCallback) { return New<UnbuiltServerOp>(); }
