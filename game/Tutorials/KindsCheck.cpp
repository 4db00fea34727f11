// Checks when content is validated that each kind of wish has its texts and its tutorial. Otherwise its card would show
// terms instead of texts, or the paw would point at nothing.
#include "engine/Prelude.h"
#include "engine/platform/Translations.h"
#include "engine/scene/SceneBuilder.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Wish.h"

namespace {

/// The names of all things at which tutorials can point.
std::vector<std::string> ElementNames() {
    std::vector<std::string> names;
    for (const std::string& file : Content::Files(".template", "templates/things"))
        if (const Ref<Entity> thing = Templates::Load(TemplateName(file)))
            for (const Ref<TutorialElement>& element : thing->GetAllInChildren<TutorialElement>(true))
                names.push_back(element->elementID);
    return names;
}

void CheckTargets(const WishTutorial& lesson, const std::string& file, const std::vector<std::string>& elements) {
    std::vector<std::string> known = lesson.OwnTargets().empty() ? elements : lesson.OwnTargets();
    known.push_back("Pet");
    for (const Tutorial::Step& step : lesson.steps) {
        if (step.targetID.empty() || step.targetProviderObject || Contains(known, step.targetID)) continue;
        ContentCheck(file, 0, lesson.tutorialName)
            .Error("nothing is called '" + step.targetID +
                   "' for the paw to point at; a TutorialElement in the thing's template gives it that name" +
                   DidYouMean(step.targetID, known));
    }
}

void CheckKinds() {
    const std::string lessonsFile = "tutorials/WishTutorials";
    const Ref<Entity> lessons = Templates::Load(lessonsFile);
    std::vector<std::string> taught;
    const std::vector<std::string> elements = ElementNames();
    if (lessons)
        for (const Ref<WishTutorial>& lesson : lessons->GetAllInChildren<WishTutorial>(true)) {
            taught.push_back(lesson->tutorialName);
            CheckTargets(*lesson, "templates/" + lessonsFile + ".template", elements);
        }

    for (const std::string& file : Content::Files(".template", "templates/wishes")) {
        const Ref<Entity> kind = Templates::Load(TemplateName(file));
        const Ref<Wish> wish = kind ? kind->Get<Wish>() : nullptr;
        // A wish without steps has no card.
        if (!wish || !wish->BehaviourPrototype() || wish->subtasks.empty()) continue;
        ContentCheck check(file, 0, kind->name);
        std::vector<std::string> terms = wish->subtasks;
        terms.push_back(wish->wishName);
        for (const std::string& term : terms)
            check.That(!Translations::InEveryLanguage(term).empty(),
                       "'" + term + "' has no text in content/translations");
        const std::string& id = wish->BehaviourPrototype()->wishId;
        check.That(Contains(taught, id), "no lesson in " + lessonsFile + ".template has the tutorialName '" + id + "'" +
                                             DidYouMean(id, taught));
    }
}

// After the translations are read.
CONTENT_VALIDATOR("wishes", CheckKinds)

}  // namespace
