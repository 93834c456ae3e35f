#include "tutorial/guide/GuideTexts.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"

#include <utility>

static std::string s_trainer;
void SetNextTrainer(const std::string& name) { s_trainer = name; }

// Empty without a battle, or for somebody without such a move.
static std::string ColorOfFinisher()
{
    const Ptr<PlayerState> player = LKGame_R50::InRing(PlayerType::User);
    const int place = player ? player->GetFinisherAbilityIndex() : -1;
    const Ptr<AbilityItem> move = place >= 0 ? player->AbilitySet[size_t(place)]->Item : nullptr;
    const Ptr<GemData> gem = move && move->Form ? GemDataManager::Instance().GetDataByGemType(move->Form->CType()) : nullptr;
    return gem ? gem->DisplayName() : "";
}

// How many tickets the player can pay for.
static std::string TicketsInReach()
{
    constexpr int64_t kPrice = 400;
    return std::to_string(PlayerInfoScript::Resources().GetCurrencyAmount("GachaShard_Premium") / kPrice);
}

std::string GuideSentence(const std::string& key)
{
    // Each place is looked for in the text as it was written, since a name may look like one.
    const LKPlayerData& player = PlayerInfoScript::Player();
    const std::string text = ZQXLocalization::Get(key), name = NameAmongOthers(player), trainer = std::exchange(s_trainer, {}),
                      color = ColorOfFinisher();
    const auto orItself = [](const std::string& value, const char* place) { return value.empty() ? place : value; };
    const std::pair<std::string_view, std::string> places[] = {
        {"{0}", key == "!!R33_TUT_NEW_GACHA_PULL_HELP" ? TicketsInReach() : name},
        {"<user_name>", orItself(name, "<user_name>")},
        {"<trainer_ss_name>", orItself(trainer, "<trainer_ss_name>")},
        {"<FinisherAbilityColor>", orItself(color, "<FinisherAbilityColor>")},
        {"<Fight2GemType>", ""}, // nobody tells what these two are
        {"<Fight2AbilityName>", ""},
    };
    std::string filled;
    for (size_t at = 0; at < text.size();) {
        const auto* place =
            std::ranges::find_if(places, [&](const auto& one) { return text.compare(at, one.first.size(), one.first) == 0; });
        const bool isPlace = place != std::end(places);
        if (isPlace) filled += place->second;
        else filled += text[at];
        at += isPlace ? place->first.size() : 1;
    }
    return filled;
}
