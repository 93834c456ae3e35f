#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

#include <array>

class AudioClip;
class CurrencyData;
class Image;
class QuestData;
class RectTransform;
class RewardEntry;
class Sprite;
class Text;

// Clears a quest that the player has mastered, for tickets in place of a fight. There are three kinds of tickets; the better one
// opens more boxes. In the server's books each kind costs as many as the chapter says.
// Parameters: "Quest", "GameDifficulty"; for those books "chapter_id", "quest_id" and "unique_id", the book.
class AmbushPopupController_r25 : public UIScreen {
    COMPONENT(AmbushPopupController_r25, UIScreen)
public:
    static constexpr int kGrades = 3;

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OnEnabled() override;

    void OnClickAutoClearTicket(std::string ticketId); // "Autoclear_Ticket1" to 3: bronze, silver, gold
    void OnClickContinue();
    void OnClickCancel() {}
    static void ToggleDisableWarningAutoClearTicketR46(bool on);
    static bool ShouldShowAutoClearConfirmPopup();

private:
    bool IsTicketed() const;
    void Populate();
    int RequiredOf(const std::string& ticketId) const;
    void ShowNotEnoughTicket(const std::string& ticketId); // a second time hides it
    void TrackUse(int quantity) const;
    void OnRefused(bool success);
    void HidePVEQuestInfo();
    void HandleOnUseAmbush(bool success, const List<Ptr<RewardEntry>>& rewards);

    Ptr<QuestData> questData;
    int gameDifficulty = 0;
    std::string chapter_id, quest_id, unique_id;
    std::string autoClearTicketChosen;
    std::string desc; // of the use, for the reports
    std::array<int, kGrades> ticketRequiredNum{1, 1, 1};
    List<Ptr<CurrencyData>> autoClearTickets;

    // ---- Template, one for each kind
    List<Ref<Text>> playerAmbushAmount, ticketRequired;
    List<Ref<Image>> ambushImage, boxes, playerAmbushTickets, lootBoxTickets;
    List<Ref<SceneObject>> boxWords;
    Ptr<Sprite> activeSprite, inActiveSprite;
    Ref<SceneObject> doesnotEnoughTicketPopup;
    Ref<Text> doesnotEnoughTicketContent;
    Ref<RectTransform> toolTipPoint; // of the box with that text
    Ptr<AudioClip> sfxButtonPress;
};
