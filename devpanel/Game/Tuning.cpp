// The part of the page "Common" with numbers that change how the game feels. They are not saved.
#include "devpanel/Game/DevMenuBehaviourCommon.h"
#include "devpanel/Widgets/Numbers.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Interactions/InteractableFinder.h"
#include "game/Pets/Behaviours/CarriedPet.h"
#include "game/Player/AutoTargeting.h"

namespace Purrwick::DevMenu {

using namespace Probeway::DevPanel;

// Called from SetWidgets. It must run before RefreshTuning, which dereferences `fastTargeting`.
void DevMenuBehaviourCommon::AddTuningControls() {
    SeparatorWidget::Create(Menu(), "Временные читы");
    const Group things = GroupWidget::Create(Menu(), "Взаимодействие с предметами");
    const Group putting = GroupWidget::Create(Menu(), "Настройки кнопки положить");
    const Group wishing = GroupWidget::Create(Menu(), "Настройки менеджера желаний (требуется рестарт)");

    constexpr const char* BOUNDS = "Введите float значение. От {0} до {1}";
    // Makes a getter and a setter that refer to the variable itself, not to a copy. It must
    // therefore outlive the page, as the static members passed below do.
    const auto variable = [](float& value) {
        return std::pair([&value] { return value; }, [&value](float wanted) { value = wanted; });
    };
    const auto fixed = [](float least, float most) { return [=] { return Vec2(least, most); }; };
    const auto add = [&](const Group& group, const char* label, const char* hint, const auto& accessors,
                         std::function<Vec2()> bounds) {
        AddDecimal({label, hint, accessors.first, accessors.second, std::move(bounds), nullptr}, group);
    };
    // The upper bound is the value of the next field, so it is a function that is read at each
    // use. If the limit is 3, an entry of 5 becomes 3.
    add(putting, "Сила толчка предметов по кнопке положить. Сейчас - {0}", BOUNDS, variable(TakeItemAbility::PutSpeed),
        [] { return Vec2(0, TakeItemAbility::MaxPutSpeed); });
    // This limit is itself held below the throwing speed, so the bounds form a chain: PutSpeed,
    // MaxPutSpeed, ThrowSpeed.
    add(putting, "Лимит для определения толчка предмета. Сейчас - {0}", BOUNDS, variable(TakeItemAbility::MaxPutSpeed),
        [] { return Vec2(0.01f, TakeItemAbility::ThrowSpeed); });
    add(putting, "Сила толчка кота по кнопке положить. Сейчас - {0}", BOUNDS,
        variable(PetThrowedBehaviour::PutVelocity), fixed(0.01f, 10));
    add(putting, "НИже этого градуса толчек равен 0. Сейчас: {0}", BOUNDS,
        variable(TakeItemAbility::AngleToDetectZeroSpeed), fixed(-89, 89));

    // The first text is the label before any entry, the third replaces it afterwards. The
    // accessors look up `wishes` only when called, so the page can be built without that manager.
    const Whole wishesToUpdate = {
        "Выполнить желаний для получения новых.",
        "Введите int значение. Базовое 2",
        "Выполнить желаний для получения новых. Сейчас - {0}",
        [this] { return wishes->Options().CountWishesToUpdate; },
        [this](int count) { wishes->Options().SetCountWishesToUpdate(count); },
        nullptr,
    };
    AddWhole(wishesToUpdate, wishing);
    const Whole wishesToReward = {
        "Обязательная выдача ревардного желания после N обычных",
        "Введите int значение. Базовое 4",
        "Обязательны выдача ревардного желания через - {0}",
        [this] { return wishes->Options().CountToRewardWish; },
        [this](int count) { wishes->Options().SetCountToRewardWish(count); },
        nullptr,
    };
    AddWhole(wishesToReward, wishing);

    // The hints in this group have no {0}, so the bounds are not shown, but entries are still held
    // to them, here from 0.01 to 3.
    add(things, "Размер малого сферкаста игрока. Сейчас - {0}", "Введите float значение. Базовое 0.01",
        variable(InteractableFinder::SmallSphereCastRadius), fixed(0.01f, 3));
    add(things, "Размер большого сферкаста игрока. Сейчас - {0}", "Введите float значение. Базовое 0.2",
        variable(InteractableFinder::BigSphereCastRadius), fixed(0.01f, 4));
    // Written through a setter of AutoTargeting, not directly, so `variable` does not fit here.
    add(things, "Скорость разворота к тапу. Сейчас - {0}", "Введите float значение. Базовое 1.5",
        std::pair([] { return AutoTargeting::RotationSens; }, &AutoTargeting::SetRotationSens), fixed(0.1f, 10));
    add(things, "Дистанция для активации автоповорота. Сейчас - {0}", "Введите float значение. Базовое 2.8",
        std::pair([] { return AutoTargeting::MaxDistance; }, &AutoTargeting::SetMaxDistance), fixed(0.1f, 10));
    const Callback<bool> setFast(this, [](bool isFast) { AutoTargeting::IsFastInteracting = isFast; });
    fastTargeting =
        TumblerWidget::Create(Menu(), "Быстрый автотаргетинг", AutoTargeting::IsFastInteracting, setFast, things);
}

// Whole numbers are left out: their getters need `wishes`, which may be absent, and their labels
// show a value only after an entry.
void DevMenuBehaviourCommon::RefreshTuning() {
    for (const std::unique_ptr<Decimal>& decimal : decimals) ShowDecimal(*decimal);
    fastTargeting->SetValueWithoutNotify(AutoTargeting::IsFastInteracting);
}

// ---- decimal numbers ----

void DevMenuBehaviourCommon::AddDecimal(Decimal settings, Group group) {
    // Each entry is allocated on its own, because the callback keeps its address. Stored directly
    // in the vector, entries would move when it grows and leave that pointer dangling.
    Decimal* const decimal = decimals.emplace_back(std::make_unique<Decimal>(std::move(settings))).get();
    const auto enter = [this, decimal](const std::string& text) { EnterDecimal(*decimal, text); };
    const Callback<const std::string&> onEntered(this, enter);
    // Created without texts; ShowDecimal fills them in, and can do so only once `input` is set.
    decimal->input = InputWidget::Create(Menu(), "", "", "", onEntered, group);
    ShowDecimal(*decimal);
}

void DevMenuBehaviourCommon::ShowDecimal(const Decimal& decimal) {
    const Vec2 bounds = decimal.bounds();
    decimal.input->label = Format(decimal.label, decimal.get());
    decimal.input->placeholderText = Format(decimal.hint, bounds.x, bounds.y);
}

void DevMenuBehaviourCommon::EnterDecimal(Decimal& decimal, const std::string& text) {
    const std::optional<float> number = ReadDecimal(text);
    // The value stays as it was. The message remains until a valid entry in any decimal field, or
    // a refresh, writes the labels again.
    if (!number) {
        decimal.input->label = "Ошибка. Введите float значение";
        return;
    }
    const Vec2 bounds = decimal.bounds();
    // With bounds of 0.1 and 10, an entry of 15 gives 10 and 0 gives 0.1. Should live bounds ever
    // cross, the lower one wins, whereas std::clamp would be undefined.
    decimal.set(std::max(bounds.x, std::min(*number, bounds.y)));
    // The value of one may be a bound of another.
    for (const std::unique_ptr<Decimal>& one : decimals) ShowDecimal(*one);
}

// ---- whole numbers ----

void DevMenuBehaviourCommon::AddWhole(Whole settings, Group group) {
    // Allocated separately for the same reason as the decimals: the callback holds the address.
    Whole* const whole = wholes.emplace_back(std::make_unique<Whole>(std::move(settings))).get();
    const auto enter = [this, whole](const std::string& text) { EnterWhole(*whole, text); };
    const Callback<const std::string&> onEntered(this, enter);
    whole->input = InputWidget::Create(Menu(), whole->label, whole->hint, "", onEntered, group);
}

void DevMenuBehaviourCommon::EnterWhole(Whole& whole, const std::string& text) {
    const std::optional<int> number = ReadWhole(text);
    if (!number) {
        whole.input->label = "Ошибка. Введите int значение";
        return;
    }
    // Both accessors dereference the manager, so this check has to come before them.
    if (!Present(wishes)) return;
    // Entries are held between 0 and 4, so 7 becomes 4 and -1 becomes 0. The label then shows what
    // `get` returns, not the text that was typed.
    whole.set(std::clamp(*number, 0, 4));
    whole.input->label = Format(whole.answer, whole.get());
}

}  // namespace Purrwick::DevMenu
