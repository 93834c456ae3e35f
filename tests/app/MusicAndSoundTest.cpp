/*
 * Tests music and sound effects by letting game time pass and looking at what the audio sources
 * and the mixer then do. The music tests serve their own tracks and either load the start-up scene
 * or build the controller alone, where the test calls Init itself once its fields are set. The
 * sound tests work on the player that a loader component sets up. Clip lengths and waiting times
 * depend on each other, so change them together.
 */
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/SFXPitch.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "tests/app/ContentFixture.h"

namespace {
class Music : public ContentTest {
protected:
    Music()
    {
        Entries tracks;
        for (const std::string name : {"Music_01", "Music_02", "Music_03", "Battle_01"}) tracks.Add({"BGM/" + name + ".wav", Sound(1)});
        tracks.Add({"BGM/Victory_01.score", R"({"parts": [{"instrument": "Bass", "notes": "A2"}]})"});
        ServeLoose(tracks);
    }
    void MakeAlone()
    {
        FindContent();
        SceneObject::Make("StartUp").AddComponent<SpindleAssetBundleDownloader>();
        music = Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/ZQXMusicController"))->GetComponent<ZQXMusicController>();
    }
    // The next track that begins.
    std::string Hear(double seconds = 3)
    {
        // The running track gets 1.5 seconds to end, then the next one gets the given seconds to
        // begin, else the result is empty. A track that outlasts the 1.5 would be taken for the
        // next one, so keep the served tracks short.
        const Ref<AudioSource> source = music->GetMusicSource();
        game.Until([&] { return !source->IsPlaying(); }, 1.5);
        return game.Until([&] { return source->IsPlaying(); }, seconds) ? music->GetCurrentAudioFileName() : "";
    }
    float Decibels() const { return music->masterMixer->GetFloat("musicVol"); }

    Ref<ZQXMusicController> music;
};

class Sounds : public EngineTest {
protected:
    Sounds()
    {
        SceneObject::Make("Loader").AddComponent<ZQXSoundPlayerLoader>();
        player = ZQXSoundPlayer::Instance();
    }
    // Sees only the sources on the player's own object.
    int CountSounding() const
    {
        return int(std::ranges::count_if(player->GetComponents<AudioSource>(), [](const auto& source) { return source->IsSounding(); }));
    }

    Ref<ZQXSoundPlayer> player;
    const Ptr<AudioClip> bell = AudioClip::Silence("Bell", 1), slam = AudioClip::Silence("Slam", 3);
};
} // namespace

TEST_F(Music, PlaysThroughItsListsInTheGame)
{
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.ReachesFrontEnd(10));
    music = ZQXMusicController::Instance();
    std::string last;
    for (int i = 0; i < 5; ++i) {
        const std::string track = Hear();
        EXPECT_TRUE(track.starts_with("Music_")) << i;
        EXPECT_NE(track, std::exchange(last, track)) << "never twice in a row";
    }

    music->PlayVictoryMusic(true);
    EXPECT_EQ(Hear(), "Victory_01");
    EXPECT_LT(music->GetMusicSource()->clip->GetLength(), 2) << "the server's, not the one that the game ships";
    EXPECT_EQ(Hear(1), "") << "until a list is started";

    music->PlayList[1].list = {"Battle_01"};
    music->StartPlayListMusic(ZQXMusicController::FrontEndList);
    music->StartPlayListMusic(ZQXMusicController::BattleList);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Hear(), "Battle_01") << "the last wish counts, and a single track comes again";
}

TEST_F(Music, ThePlaceholderWaitsForTheFirstMusic)
{
    MakeAlone();
    music->PlayPlaceHolderMusic = true;
    music->PlaceHolderMusicName = "Music_03";
    const Ref<AudioSource> first = LKAssetBundleDownloader::musicAudioSource();
    // This clip lasts two seconds and the first Hear below gives up after 1.5, so the placeholder
    // may begin only during the second Hear.
    first->clip = AudioClip::Silence("First", 2);
    first->Play();
    music->Init();
    EXPECT_EQ(Hear(1.5), "");
    EXPECT_EQ(Hear(), "Music_03");
    EXPECT_EQ(Hear(1), "") << "no list goes on by itself";

    Ptr<AudioClip> recruit;
    music->LoadRecruitMusicClip([&](const Ptr<AudioClip>& clip) { recruit = clip; });
    EXPECT_TRUE(game.Until([&] { return bool(recruit); }));
    EXPECT_FALSE(music->GetMusicSource()->IsPlaying());
}

TEST_F(Music, VolumeIsKeptWhileTheMixerFadesOrIsMuted)
{
    MakeAlone();
    music->Init();
    music->SetMusicVolume(0.5f);
    // The mixer counts in decibels: 20 * log10(0.5) is -6.02.
    EXPECT_NEAR(Decibels(), -6.02, 0.01);
    music->StopMusic();
    game.Seconds(0.5);
    // Halfway between -6.02 and the silent -144 lies -75, so after half a second the fade of about
    // one second is half done.
    EXPECT_NEAR(Decibels(), -75, 5);
    game.Seconds(0.6);
    EXPECT_EQ(Decibels(), -144);
    music->RestartMusic();
    game.Seconds(1.1);
    EXPECT_NEAR(Decibels(), -6.02, 0.01);

    Preferences::SetInt("Music_Disabled", 1); // another application plays
    music->RestartMusic();
    game.Seconds(1.1);
    EXPECT_EQ(Decibels(), -144);
    EXPECT_EQ(ZQXMusicController::GetVolumeInSetting(), 0.5f);
    // Muting left the stored 0.5 alone, and the level must be back at once, as no time passes
    // before the check.
    ZQXMusicController::UpdateMusicStatus();
    EXPECT_NEAR(Decibels(), -6.02, 0.01);
}

TEST_F(Sounds, PoolsGrowAsNeeded)
{
    // Two overlapping bells, one slam from Play, one from PlaySpecificSound and the looping bell
    // make 5. Two seconds later both one-second bells are over and 3 remain: the three-second
    // slams and the loop.
    for (int i = 0; i < 2; ++i) {
        player->PlayOneShot(bell);
        player->Play(slam);
        player->PlaySpecificSound(slam, 0.5f, false);
    }
    player->ExpLoopSound = bell;
    player->PlayExpBarSound(true);
    EXPECT_EQ(CountSounding(), 5) << "only one-shots overlap";
    for (const Ref<AudioSource>& source : player->GetComponents<AudioSource>()) EXPECT_EQ(source->group->GetName(), "SFX");

    Seconds(2);
    EXPECT_EQ(CountSounding(), 3);
    player->StopSound(slam);
    player->StopAllSpecificSound();
    player->PlayExpBarSound(false);
    EXPECT_EQ(CountSounding(), 0);
    // All five sources are idle by now, so this bell must reuse one instead of adding a sixth.
    player->PlayOneShot(bell);
    EXPECT_EQ(player->GetComponents<AudioSource>().size(), 5);
}

TEST_F(Sounds, AnimationsAskByIndex)
{
    player->GenericSoundList = {bell, bell};
    player->SoundArrayList = {{"Slams", {slam}}, {"Empty", {}}};
    player->enable_sound_array_list = true;
    // Both lists have two entries, so -1 and 2 lie outside them. The four calls must leave one
    // bell and one slam.
    for (int index : {-1, 0, 1, 2}) player->PlayIndexedGenericSound(index);
    EXPECT_EQ(CountSounding(), 2);
    Seconds(2);
    EXPECT_EQ(CountSounding(), 1) << "the slam";
}

TEST_F(Sounds, PitchesClimbAndBeginAgain)
{
    player->SFXPitchGroupList[0].pitch_step = 1;
    SceneObject& gem = SceneObject::Make("Gem");
    AudioSource& source = gem.AddComponent<AudioSource>();
    source.clip = bell;
    // The object is off during the setup, so isAutoPlay is already true when the lambda first
    // switches it on.
    gem.SetActive(false);
    gem.AddComponent<SFXPitch>().isAutoPlay = true;
    const auto sound = [&] {
        gem.SetActive(false);
        gem.SetActive(true);
        return source.IsPlaying() ? source.pitch : 0;
    };
    // With a step of 1 the pitch climbs to 3 and starts over at 1. A result of 0 would mean that
    // nothing plays.
    for (float pitch : {1, 2, 3, 1, 2}) EXPECT_EQ(sound(), pitch);
    player->ResetSFXPitchList();
    EXPECT_EQ(sound(), 1);
    Preferences::SetFloat("SFX_Volume", 0);
    EXPECT_EQ(sound(), 0);
    EXPECT_EQ(player->GetSFXPitch(99), 1);
}
