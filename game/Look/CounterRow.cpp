#include "game/Look/CounterRow.h"

#include "engine/ui/Canvas.h"

static std::vector<Ref<CounterRow>>& RowsThatAreOn() {
    static std::vector<Ref<CounterRow>> rows;
    return rows;
}

void CounterRow::OnEnabled() {
    AddOnce(RowsThatAreOn(), Ref<CounterRow>(this));
    Refresh();
}
void CounterRow::OnDisabled() {
    std::erase(RowsThatAreOn(), Ref<CounterRow>(this));
    Refresh();
}

void CounterRow::Refresh() {
    std::vector<Ref<CounterRow>>& rows = RowsThatAreOn();
    std::erase(rows, nullptr);
    for (const Ref<CounterRow>& row : rows) {
        Ref<Opacity> veil = row->Get<Opacity>();
        if (!veil) veil = row->GetEntity().Add<Opacity>();
        veil->alpha = row == rows.back() ? 1.0f : 0.0f;
        veil->isTouchTarget = row == rows.back();
    }
}

REGISTER(CounterRow)
