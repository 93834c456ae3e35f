#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Tells where to get what a step of a superstar still lacks. Pushed as "frontEnd_ss_token_requirement" with "Upsell_Type" and what
// that type needs: "current_wrestler", "current_token" (a token's id, or the currency itself), "HSFGemType".
class RosterSuperstarTokensRequirementController : public UIScreen {
    COMPONENT(RosterSuperstarTokensRequirementController, UIScreen)
public:
    ENUM_IN_CLASS(UpsellType, TokenRequirement = 0, ShardRequirement, GachaTokenRequirement, CurrencyRequirement)

    static constexpr char PREFAB_NAME[] = "frontEnd_ss_token_requirement";
    static constexpr char Info_Current_Wrestler[] = "current_wrestler";
    static constexpr char Info_Current_Token[] = "current_token";
    static constexpr char Info_Upsell_Type[] = "Upsell_Type";
    static constexpr char Info_HSFGemType[] = "HSFGemType";

    void Setup() override {}
};
