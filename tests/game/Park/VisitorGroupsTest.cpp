/*
 * Checks who follows whom while groups of visitors are formed, joined, led by another, left and
 * ended. Each test changes the groups and then compares the string from Following, which reads the
 * leader out of each visitor's own behaviour and at the same time checks that the followers' lists
 * agree with it. So a broken link on either side fails a test even if the string is right.
 */
#include <gtest/gtest.h>

#include "game/Park/Crowd/VisitorGroups.h"
#include "tests/game/GameWorld.h"

namespace {

struct Crowd {
    GameWorld world{R"({"entities": [
        {"template": "park/Visitor", "name": "Ann"}, {"template": "park/Visitor", "name": "Ben"}, {"template": "park/Visitor", "name": "Cid"},
        {"template": "park/Visitor", "name": "Dot"}, {"template": "park/ParkCharacter", "name": "Player", "components": [
            {"type": "Ravidoduz", "characterController": ".@CharacterBody", "animatorController": ".@Animator"}]}]})"};
    VisitorGroups groups;

    Crowd() {
        // Only the four visitors are set up here; Player has no RavidoduzNPC in the scene text.
        for (const char* name : {"Ann", "Ben", "Cid", "Dot"}) world.Find<RavidoduzNPC>(name)->Init();
    }
    Ref<Ravidoduz> Who(const char* name) { return world.Find<Ravidoduz>(name); }

    /// Who follows whom, such as "Ann>Ben ". Also checks that each leader has its followers in its own list.
    std::string Following() {
        std::string told;
        for (const char* name : {"Ann", "Ben", "Cid", "Dot"}) {
            const Ref<RavidoduzNPC> visitor = world.Find<RavidoduzNPC>(name);
            const Ref<Ravidoduz> leader = visitor->moveToLeader->Leader();
            EXPECT_FALSE(leader && leader == Ref<Ravidoduz>(visitor)) << name << " follows itself";
            if (leader) told += std::string(name) + ">" + leader->Name() + " ";
            // For Player as leader the cast gives null, and the check of the follower list is
            // skipped.
            const Ref<RavidoduzNPC> other = dynamic_cast<RavidoduzNPC*>(leader.Get());
            EXPECT_TRUE(!other || Contains(other->idle->followers, Ref<Ravidoduz>(visitor)))
                << leader->Name() << " does not know of " << name;
            // The same link from the other end: whoever is still listed must have this visitor as
            // its leader, or the list is out of date.
            for (const Ref<Ravidoduz>& follower : visitor->idle->followers)
                EXPECT_EQ(follower->GetInChildren<QB_MoveToLeader>()->Leader(), Ref<Ravidoduz>(visitor))
                    << name << " looks at somebody who has left";
        }
        return told;
    }
};

}  // namespace

TEST(VisitorGroups, FollowTheLeaderWhateverHappens) {
    Crowd crowd;
    crowd.groups.CreateGroup({crowd.Who("Ann"), crowd.Who("Ben")}, 30);
    EXPECT_EQ(crowd.Following(), "Ben>Ann ");
    crowd.groups.CreateGroup({crowd.Who("Cid"), crowd.Who("Ben")}, 30);
    EXPECT_EQ(crowd.Following(), "Ben>Ann ") << "nobody is in two groups";

    const VisitorGroups::Group group = crowd.groups.Formed().front();
    crowd.groups.AppendToGroup(group, crowd.Who("Cid"));
    EXPECT_EQ(crowd.Following(), "Ben>Ann Cid>Ann ");
    // The second argument does not become the leader: the lead passes from Ann to Ben, and Cid has
    // to turn to Ben too.
    crowd.groups.ChangeLeader(group, crowd.Who("Player"));
    EXPECT_EQ(crowd.Following(), "Ann>Ben Cid>Ben ");
    crowd.groups.Leave(crowd.Who("Cid"));
    EXPECT_EQ(crowd.Following(), "Ann>Ben ");
    EXPECT_FALSE(crowd.groups.IsGrouped(crowd.Who("Cid")));

    // The group was formed for 30, so a tick of 31 ends it and must undo both the following and
    // the membership.
    crowd.groups.Tick(31);
    EXPECT_EQ(crowd.Following(), "");
    EXPECT_FALSE(crowd.groups.IsGrouped(crowd.Who("Ben"))) << "free for another group";
}

TEST(VisitorGroups, ThePlayerLeadsAndFollowsNobody) {
    Crowd crowd;
    crowd.groups.CreateGroup({crowd.Who("Player"), crowd.Who("Dot")}, 30);
    crowd.groups.ChangeLeader(crowd.groups.Formed().front(), crowd.Who("Player"));
    EXPECT_EQ(crowd.Following(), "Dot>Player ");
    crowd.groups.DissolveAll();
    EXPECT_EQ(crowd.Following(), "");
}
