#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Value.h"

#include <string_view>

class GachaEventData;

// What the server tells of one gacha.
struct GachaDetailInfo {
    std::string ID;
};

// The gachas as the server knows them.
class GachaManager {
public:
    static Ptr<GachaDetailInfo> Exist(std::string_view eventID); // none until the details have come
    static void GetGachaDetails(Callback<bool, const Value&> done);
    static bool OpenDetails(const Ptr<GachaEventData>& event); // shows its page; false without details
};
