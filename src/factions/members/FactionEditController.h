#pragma once
#include "engine/core/Task.h"
#include "engine/ui/CharacterFilter.h"
#include "net/TFServerOp.h"
#include "ui/stack/UIScreen.h"

class AllianceData;
class AllianceLogoData;
class Button;
class Image;
class InputField;
class Sprite;
class Text;
enum class AllianceProcessResult : int;

// Founds a faction, or changes the player's own as far as his role allows.
class FactionEditController : public UIScreen, public CharacterFilter {
    COMPONENT(FactionEditController, UIScreen)
public:
    struct RecruitmentStatus {
        std::string_view title, subtitle; // keys
        std::string_view serverParam;
    };
    static const RecruitmentStatus& GetRecruitmentStatus(std::string_view serverParam); // the first one for an unknown status

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void SetLeagueRequirement(int delta);
    void OnClickLowerLeague() { SetLeagueRequirement(-1); }
    void OnClickHigherLeague() { SetLeagueRequirement(1); }
    void OnClickPrevRecruitmentStatus() { StepStatus(-1); }
    void OnClickNextRecruitmentStatus() { StepStatus(1); }
    void OnClickLogo();
    void OnClickCreate();
    void OnClickConfirm();

    char16_t FilterCharacter(const std::string& text, int position, char16_t added) override; // no emoji, no second line
    void OnDestroyed() override;

private:
    void FillForNew();
    void FillFrom(const AllianceData& faction);
    void ShowMode(bool isNew);
    void SetLogo(const Ptr<AllianceLogoData>& logo);
    void SetStatus(int index);
    void StepStatus(int step);
    void ShowLeague();
    void OnNameChanged(const std::string& name);
    void ShowCount(const Ref<Text>& label, const std::string& text);
    bool IsRude(const Ref<InputField>& field, const char* complaint);
    void OnProcessPlayerAlliance(AllianceProcessResult result);

    Routine SaveChanges();
    using Change = Ptr<TFServerOp> (*)(const std::string& faction, const std::string& value, MessageCallback done);
    Task<bool> Save(Change change, std::string value, std::string report);

    static constexpr int maxMessageCharCount = 140;
    int leagueReq = 1;
    int currRecruitmentStatusIndex = 0;
    Ptr<AllianceLogoData> logoData; // none: the faction has one that isn't on offer any more
    RoutineHandle m_saving;
    bool m_isRefused = false; // something that was changed

    Ref<Text> title;
    Ref<Image> logoImage;
    Ref<InputField> nameInput, motdInput, recruitingInput;
    Ref<Text> nameValidation, motdCount, recruitingCount;
    Ref<Text> createCost;
    Ref<Button> createButton, confirmButton;
    Ref<Text> statusTitle, statusSubtitle;
    Ref<Button> prevStatusButton, nextStatusButton;
    Ref<Image> statusBackground;
    List<Ptr<Sprite>> listSprBG; // by status
    Ref<Text> LeagueReqValue, leagueValue;
    Ref<Image> leagueIcon;
    List<Ptr<Sprite>> leagueIconSprite; // up to league 7, and above
};
