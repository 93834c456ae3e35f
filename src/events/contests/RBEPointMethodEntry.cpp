#include "events/contests/RBEPointMethodEntry.h"

#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEUser.h"

RBEPointMethodEntry::RBEPointMethodEntry(std::string_view pointMethodID, RBEPointMethodType type, bool completed)
    : PointMethodID(pointMethodID), MethodType(type), Completed(completed)
{
}

Ptr<RBEPointMethodData> RBEPointMethodEntry::Data() const { return RBEPointMethodDataManager::Instance().GetData(PointMethodID); }

bool RBEPointMethodEntry::IsCompletedForCSS(const Ptr<RBEUser>& progress) const
{
    const Ptr<RBEPointMethodData> method = Data();
    if (!method || !progress || method->FiniteCompletionCount <= 0) return false;
    return progress->GetPMAttemptCount(PointMethodID) >= method->FiniteCompletionCount;
}

bool RBEPointMethodEntry::IsActiveForCSS(const Ptr<RBEUser>& progress) const
{
    const Ptr<RBEPointMethodData> method = Data();
    return method && !IsCompletedForCSS(progress) && method->IsActiveForCSS();
}
