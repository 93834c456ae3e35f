/*
 * Checks the rules by which a superstar rises and by which others train him. The tests set up
 * tokens, posters, shards and roster entries through the Superstars fixture, change one condition
 * at a time, and ask the model again. Own puts a superstar into the roster, whereas Make gives one
 * outside it, and several rules turn on that difference. Evolution and Entourage are two names for
 * the same fixture, so both suites start from the same state.
 */
#include "engine/scene/DefaultTemplate.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/Trainer.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/SuperstarFixture.h"
#include "ui/ProgressBar.h"

using Evolution = Superstars;

TEST_F(Evolution, NeedsTheLastLevelAndAllTokens)
{
    const Ptr<WrestlerItem> wrestler = Own("SS_1011G", 15); // asks for six black tokens and a golden one
    Resources().SetToken("Token_Black", 6);
    EXPECT_FALSE(wrestler->IsEvoAvailable());
    Resources().SetToken("Token_Gold", 1);
    EXPECT_TRUE(wrestler->IsEvoAvailable());
    // Gold is the last tier of a star, so the next step is an evolution to another star and not an
    // awakening within this one.
    EXPECT_FALSE(wrestler->IsAwakeningAvailable());
    wrestler->SetWrestlerLevel(14, 0);
    EXPECT_FALSE(wrestler->IsEvoAvailable());

    wrestler->SetWrestlerLevel(15, 0);
    // Four shards are one short of the five that the changed row asks for. For an owned superstar
    // it is his own pool that counts, so raising SS_TP_Pool to 5 opens the step.
    ShardDataManager::SetShardAmount(*wrestler->Form->SSGroup(), 4);
    TableRows needs("EvoTableDataManager", R"([{"Parameter": "Evo_Black_1G", "Main_1_Amount": 0, "Shard_Amount": 5}])");
    EXPECT_FALSE(wrestler->IsEvoAvailable());
    wrestler->SS_TP_Pool = 5;
    EXPECT_TRUE(wrestler->IsEvoAvailable());
    EXPECT_FALSE(Make("SS_1011B", 5)->IsAwakeningAvailable()) << "a step that the table lacks is impossible";

    EXPECT_EQ(wrestler->GetEvoMaxWrestlerID(), "SS_1016G");
    wrestler->StartedRarity = 9; // no such row
    EXPECT_FALSE(wrestler->CanEvolve());
    // With no row to start from, the superstar's present star is the highest he can reach, and
    // there is no ID to name.
    EXPECT_EQ(wrestler->GetEvoMaxRarity(), 1);
    EXPECT_EQ(wrestler->GetEvoMaxWrestlerID(), "");
}

TEST_F(Evolution, PreviewsLeaveTheSuperstarAsItIs)
{
    const Ptr<WrestlerItem> wrestler = Make("SS_1011G", 15);
    wrestler->AbilitySet[0]->SetAbilityLevel(2);
    const Ptr<WrestlerItem> next = wrestler->CreateNextSS(false), best = wrestler->CreateNextSS(true);
    EXPECT_EQ(next->Level(), 15);
    EXPECT_EQ(next->AbilitySet[0]->AbilityLevel(), 2);
    // The factor goes through a float, and 0.97f widened to double is not the double 0.97, so the
    // expected value takes the same way.
    EXPECT_DOUBLE_EQ(next->EvoFactor(), double(0.97f));
    EXPECT_EQ(best->Talent(), 252 + 3 * 150 + 414); // the row's best with 3% on what it grows by, and three moves at their last level
    // The best preview has its moves at their last level. If it shared them with the original,
    // this level would have gone up too.
    EXPECT_EQ(wrestler->AbilitySet[0]->AbilityLevel(), 2);
    // A move adds 10 for each of its levels: 2 levels give the 20 here, 15 levels the 150 above.
    // The sum is 160 + 60 + 414 = 634.
    EXPECT_EQ(Make("SS_1011B")->MaxOutWrestler(), 160 + 3 * 20 + 414); // moves end at level 2 on this rung
}

TEST_F(Evolution, TheBestPosterInHandIsTaken)
{
    const Ptr<WrestlerItem> wrestler = Own("SS_1012S");
    auto poster = [](std::string_view id) { return PosterDataManager::Instance().GetData(id); };
    // None of these three can be used for fusing: the first has no more stars than the superstar,
    // the second belongs to another group, and of the third none is held.
    Resources().SetPoster("Poster_1012B", 1, true);
    Resources().SetPoster("Poster_1025B", 1, true);
    Resources().SetPoster("Poster_1016B", 0, true);
    EXPECT_FALSE(wrestler->CanFuse());
    EXPECT_FALSE(wrestler->GetFusePoster());
    EXPECT_EQ(wrestler->GetRecruitPoster(), poster("Poster_1012B"));
    EXPECT_FALSE(poster("Poster_1012B")->IsFuseUpPoster());
    EXPECT_FALSE(poster("Poster_1025B")->IsFuseUpPoster());

    // The better poster is put in first, so neither the first nor the last one entered wins by its
    // place alone.
    Resources().SetPoster("Poster_1014B", 1, true);
    Resources().SetPoster("Poster_1013B", 1, true);
    EXPECT_TRUE(wrestler->CanFuse());
    EXPECT_EQ(wrestler->GetFusePoster(), poster("Poster_1014B"));
    EXPECT_TRUE(poster("Poster_1013B")->IsFuseUpPoster());
}

TEST_F(Evolution, ShardsRecruitOnce)
{
    const Ptr<WrestlerItem> wanted = Make("SS_1021B");
    ShardDataManager::LoadFromDic(ValueMap());
    EXPECT_FALSE(ShardDataManager::IsAlreadyGotShard());
    // The bar is a copy made from a described template. The source can go at once, because the
    // reference points into the copy.
    const Ref<SceneObject> source = Template::Read(DefaultTemplate::Describe(ProgressBar::TheClass(), "Bar"), "Bar");
    ProgressBar& bar = *Instantiate(source)->GetComponent<ProgressBar>();
    DestroyNow(source);
    // The price is 20 shards. Exactly 20 is enough and shown plain, fewer turn the number red, and
    // more turn it mint.
    const struct {
        int held;
        const char* text;
        bool isEnough;
    } cases[] = {{0, "<color=red>0</color>/20", false}, {20, "20/20", true}, {24, "<color=@mint>24</color>/20", true}};
    for (const auto& c : cases) {
        ShardDataManager::SetShardAmount(*wanted->Form->SSGroup(), c.held);
        wanted->SetShardProgressBar(bar, true);
        EXPECT_EQ(bar.GetValueText()->GetText(), c.text);
        EXPECT_EQ(wanted->CanFuseOrRecruitByShard(), c.isEnough);
    }

    const Ptr<WrestlerItem> owned = Own("SS_1021B");
    // 99 shards would pay for him several times over, but he is in the roster already. The bar
    // then shows the bare number without a target.
    owned->SS_TP_Pool = 99;
    EXPECT_FALSE(owned->CanFuseOrRecruitByShard());
    owned->SetShardProgressBar(bar, true);
    EXPECT_EQ(bar.GetValueText()->GetText(), "99");
}

using Entourage = Superstars;

TEST_F(Entourage, PlacesOpenRungByRung)
{
    // Trainers at one, two and three stars, a coach at three in silver, a mentor at two in gold.
    for (const auto& [id, open, withMentor] : {std::tuple("SS_1011B", 1, 1), {"SS_1012G", 2, 3}, {"SS_1013B", 3, 4}, {"SS_1016G", 4, 5}}) {
        // The two numbers differ by the mentor: SS_1013B has three trainers, no coach before
        // silver, and the mentor makes four. SS_1016G has all five.
        const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
        EXPECT_EQ(row->GetTrainerSlotCountForWrestler(), open) << id;
        EXPECT_EQ(row->GetAvailableEntourageSlot(), withMentor) << id;
        EXPECT_FALSE(row->IsTrainerSlotLockedForWrestler(-5));
        EXPECT_TRUE(row->IsTrainerSlotLockedForWrestler(99)) << "the last place is the mentor's";
    }
    int rarity;
    WrestlerTier tier;
    const Ptr<WrestlerItem> wrestler = Make("SS_1012B");
    EXPECT_TRUE(wrestler->Form->GetRarityForRequiredTrainerCount(3, rarity, tier));
    EXPECT_EQ(WrestlerDataManager::GetRarityLevelTier(rarity, tier), 22);
    // Five places are the most there are, so no rung can offer six.
    EXPECT_FALSE(wrestler->Form->GetRarityForRequiredTrainerCount(6, rarity, tier));

    const auto trainer = New<Trainer>("SS_1021B", 350, false, false);
    // A trainer keeps the index he is passed at, and the empty place before him stays empty. One
    // of the two entries is taken over, so the match that asks for two trainers turns him away.
    wrestler->UpdateTrainerInfo({nullptr, trainer, trainer}, false);
    EXPECT_EQ(wrestler->GetTrainerIDs(), (List<std::string>{"", "SS_1021B", "", "", ""}));
    EXPECT_TRUE(wrestler->CanHeFightThisMatch("Trainer:1", GenderType::Universal, false));
    EXPECT_FALSE(wrestler->CanHeFightThisMatch("Trainer:2", GenderType::Universal, false));
}

TEST_F(Entourage, APosterThatWasUsedUpRecruitsNoMentor)
{
    TrainerDataManager& table = TrainerDataManager::Instance();
    const Ptr<WrestlerItem> mentor = Make("SS_1051B");
    // The order matters: the poster is held first and then used up, so an entry with 0 is left.
    // The check must read the amount and not be content with finding the entry.
    for (const int held : {1, 0}) {
        Resources().SetPoster("Poster_1051B", held, true); // with 0 its entry stays
        EXPECT_EQ(table.CanRecruitSS(*mentor), held > 0);
        EXPECT_EQ(table.CheckNewMentor(), held > 0);
    }
}

TEST_F(Entourage, OwnTrainersFollowTheRoster)
{
    const Ptr<WrestlerItem> pupil = Own("SS_1013B"), mentor = Own("SS_1051S"), other = Own("SS_1101B");
    // The bond holds by group and not by the exact rung: the pupil names the bronze mentor though
    // the silver one is owned, and the mentor in turn names the pupil at one star in gold.
    pupil->UpdateWrestler(ValueMap{{"TrainerIDs", ValueList{"", "", "", "", "SS_1051B"}}}); // since then it has awakened
    mentor->UpdateWrestler(ValueMap{{"TrainingID", "SS_KnucklesMcButter_1Star_Gold"}});
    EXPECT_EQ(pupil->GetMentor()->wrestlerID(), "SS_1051S");
    EXPECT_EQ(pupil->GetMentor()->talent(), mentor->Talent());
    EXPECT_EQ(pupil->FindTrainerIndex("SS_105"), 4);
    EXPECT_EQ(mentor->GetListTrainee(), List<Ptr<WrestlerItem>>{pupil});
    EXPECT_TRUE(mentor->IsTrainee(*pupil));

    EXPECT_EQ(pupil->GetCostToSetNewTrainer(other), 400) << "the mentor's contract";
    EXPECT_EQ(other->GetCostToSetNewTrainer(mentor), 400) << "he has no place left";
    EXPECT_EQ(mentor->GetCostToSetNewTrainer(other), 0);

    // The local pointer keeps the mentor alive, so it is his leaving the roster that counts. The
    // pupil's entry remains, but it looks him up anew and finds neither superstar nor talent.
    Resources().Wrestlers.Remove(mentor);
    EXPECT_FALSE(pupil->GetMentor()->wrestler());
    EXPECT_EQ(pupil->GetMentor()->talent(), 0);
}
