#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/home/MoreMainMenuLoader.h"
#include "app/home/MoreMenuController.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

#include <cmath>

// The peak of what the sound device would play next.
static float Listen(double seconds)
{
    std::vector<float> samples(size_t(seconds * AudioOutput::kRate) * 2);
    AudioOutput::Mix(samples);
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

static const std::string kSettings = "/R34TopMenuManager/Top/Panel/Settings";

struct Hearing : HomeFixture {
    void Slide(std::string_view slider, float value)
    {
        FindBelow(MoreMainMenuLoader::Instance()->MoreMenuController()->GetObject(), slider)->GetComponent<Slider>()->SetValue(value);
        Frames(1);
        Listen(2 * AudioOutput::kGlide);
    }
};

TEST_F(Hearing, TheHomeHasMusicAndTheSlidersSetItsLevelAndThatOfTheSounds)
{
    const auto hearError = [] {
        ZQXSoundPlayer::Instance()->PlayErrorSound();
        return Listen(0.5);
    };
    const float music = Listen(2);
    EXPECT_GT(music, 0.03);
    EXPECT_LT(music, 0.3);

    WhereLeads(kSettings);
    Slide("Music", 0.1f);
    EXPECT_NEAR(Listen(2), music / 10, music / 20);
    Slide("Music", 0);
    EXPECT_EQ(Listen(0.1), 0);

    const float full = hearError();
    EXPECT_GT(full, 0.1);
    Slide("Effects", 0.5f);
    EXPECT_NEAR(hearError(), full / 2, 0.001);
    Slide("Effects", 0);
    EXPECT_EQ(hearError(), 0);
}

TEST_F(Hearing, TapsToastsAndPopupsAreHeard)
{
    ZQXMusicController::Instance()->SetMusicVolume(0);
    Frames(1);
    Listen(2 * AudioOutput::kGlide);
    const auto isHeard = [&](const std::function<void()>& action) {
        Seconds(1.5);
        EXPECT_EQ(Listen(0.1), 0);
        action();
        return Until([] { return Listen(0.1) > 0.05; }, 1);
    };
    const Ref<Button> settings = FindObject(kSettings)->GetComponent<Button>();
    settings->SetInteractable(false);
    EXPECT_TRUE(isHeard([&] { Press(kSettings); })) << "a button that is switched off";
    settings->SetInteractable(true);
    EXPECT_TRUE(isHeard([&] { Press(kSettings); }));
    EXPECT_TRUE(isHeard([&] { Press("Settings/Panel/Close"); }));
    EXPECT_TRUE(isHeard([] { ToastController::ShowInformationalToast("Sold"); }));
    EXPECT_TRUE(isHeard([] { SimplePopupController::Instance()->ShowMessage("Title", "Body", false); }));
}

TEST(HearingAtTheStart, TheVolumesAreThoseOfTheLastRun)
{
    Game game;
    Preferences::SetFloat(ZQXMusicController::MUSIC_VOLUME_KEY, 0);
    Preferences::SetFloat(ZQXSoundPlayer::SFX_VOLUME_KEY, 0);
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(
        game.Until([] { return ZQXMusicController::Instance() && !ZQXMusicController::Instance()->GetCurrentAudioFileName().empty(); }));
    ZQXSoundPlayer::Instance()->PlayErrorSound();
    AudioSource& ofNoGroup = SceneObject::Make("Gems").AddComponent<AudioSource>();
    ofNoGroup.clip = Resources::Load<AudioClip>("Sounds/Match");
    ofNoGroup.Play();
    game.Frames(1);
    EXPECT_EQ(Listen(0.5), 0);
}
