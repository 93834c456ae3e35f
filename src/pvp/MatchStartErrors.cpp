/*
 * Shows a popup that tells why a match could not start. The server's code is looked up in a fixed
 * table of text keys, and the texts are localized only when the popup is due.
 */
#include "pvp/MatchStartErrors.h"

#include "core/ZQXLocalization.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/SimplePopupController.h"

using enum LarkspurErrorCode;

static constexpr struct {
    LarkspurErrorCode code;
    const char *title, *body;
} kReasons[] = {
    {SUBSCRIPTIONJQVSCANNOTUSE, "", "!!SUBSCRIPTION_JQVS_CANNOTUSE"},
    {FACTIONFEUDLASTBRAWLSTILLACTIVE, "!!FF_ERROR_JOIN_BRAWL", "!!FF_ERROR_JOIN_BRAWL_DESC"},
    {FACTIONFEUDJOINTEAMFAILED, "!!FF_ERROR_TEAM_FULL", "!!FF_ERROR_TEAM_FULL_DESC"},
    {OPPONENTREVENGED, "!!OPPONENT_UNAVAILABLE_TITLE", "!!OPPONENT_REVENGED_MESSAGE"},
    {OPPONENTSHIELDED, "!!OPPONENT_SHIELDED_TITLE", "!!OPPONENT_SHIELDED_MESSAGE"},
    {VERSUS_OPPONENT_SHIELDED, "!!OPPONENT_SHIELDED_TITLE", "!!OPPONENT_SHIELDED_MESSAGE"},
    {VERSUS_OPPONENT_NOT_FOUND, "!!R36_OPP_NOT_FOUND_POPUP_TITLE", "!!R36_OPP_NOT_FOUND_POPUP_BODY"},
    {INVALIDTOURNAMENT, "!!TOURNAMENT_END", "!!TOURNAMENT_END_BODY"},
    {INVALIDBATTLE, "!!OPPONENT_UNAVAILABLE_TITLE", "!!OPPONENT_SHIELDED_MESSAGE"},
    {INVALIDOPPONENT, "!!OPPONENT_UNAVAILABLE_TITLE", "!!OPPONENT_UNAVAILABLE_MESSAGE"},
};

void ProcessPVPMatchStartError(int code, Callback<> done)
{
    // The general texts come first and a matching row replaces them, so a code that the table
    // lacks still gets a message.
    std::string title = ZQXLocalization::Get("!!SERVER_ERROR"), body = TranslateErrorCode(code);
    for (const auto& reason : kReasons)
        if (int(reason.code) == code) {
            // A row without a title gives a popup without one, and the general title does not
            // stay.
            title = *reason.title ? ZQXLocalization::Get(reason.title) : "";
            body = ZQXLocalization::Get(reason.body);
        }
    // Some codes share their texts, so the number tells them apart.
    SimplePopupController::Instance()->ShowServerErrorMessage(
        title, body, std::to_string(code), std::move(done), ZQXLocalization::Get("!!BUTTON_OK"));
}
