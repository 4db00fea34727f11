// What a kind of wish needs beside its class, asked before a player misses it: its card would show terms, the paw nothing.
#include "engine/Prelude.h"
#include "engine/platform/Translations.h"
#include "engine/scene/SceneBuilder.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Wish.h"

namespace {

void CheckKinds() {
    const std::string lessonsFile = "tutorials/WishTutorials";
    const Ref<Entity> lessons = Templates::Load(lessonsFile);
    std::vector<std::string> taught;
    if (lessons)
        for (const Ref<WishTutorial>& lesson : lessons->GetAllInChildren<WishTutorial>(true)) taught.push_back(lesson->tutorialName);

    for (const std::string& file : Content::Files(".template", "templates/wishes")) {
        const Ref<Entity> kind = Templates::Load(TemplateName(file));
        const Ref<Wish> wish = kind ? kind->Get<Wish>() : nullptr;
        if (!wish || !wish->BehaviourPrototype() || wish->subtasks.empty()) continue;  // never on a card
        ContentCheck check(file, 0, kind->name);
        std::vector<std::string> terms = wish->subtasks;
        terms.push_back(wish->wishName);
        for (const std::string& term : terms) check.That(!Translations::InEveryLanguage(term).empty(), "'" + term + "' has no text in content/translations");
        const std::string& id = wish->BehaviourPrototype()->wishId;
        check.That(Contains(taught, id), "no lesson in " + lessonsFile + ".template has the tutorialName '" + id + "'" + DidYouMean(id, taught));
    }
}

// After the translations are read.
CONTENT_VALIDATOR("wishes", CheckKinds)

}  // namespace
