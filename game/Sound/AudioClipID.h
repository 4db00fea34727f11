#pragma once
#include "engine/core/Reflect.h"

namespace Quarlo::Audio {

// Every sound that code plays. The name of a value is the name of its clip in content/sounds.
// clang-format off
#define AUDIO_CLIPS(ID) \
    ID(autorefill_cat_food) ID(auto_clean_poop) ID(auto_no_charges) ID(bath_water) ID(button) ID(button_locked) \
    ID(buying_product) ID(catnap_angry) ID(catnap_dissolved) ID(catnap_gas) ID(catnap_hypno) \
    ID(catnap_meow_came_up) ID(catnap_run) ID(catnap_shock) ID(catnap_sit) ID(catnap_vibro) \
    ID(davaroz_new_reward) ID(cats_guitar) ID(cats_guitar_no_meow) ID(cat_beatbox) ID(cat_bumped) \
    ID(cat_calling_agressive) ID(cat_calling_common) ID(cat_calling_cute) ID(cat_eating_food) ID(cat_fight_hiss) \
    ID(cat_hairbrush) ID(cat_in_the_arms) ID(cat_jump) ID(cat_landing) ID(cat_poop) ID(cat_purring) \
    ID(cat_putted) ID(cat_ragewish_running) ID(delivery_finished) ID(delivery_started) ID(door_sound) \
    ID(filling_food_bowl) ID(gift_open_davaroz) ID(groundfall) ID(hearts_sidepanel_tap) ID(hit_dummy) \
    ID(level_up_appear) ID(lootbox_waiting_idle) ID(music_gameplay_loop) ID(pick_up_cat) ID(pick_up_object) \
    ID(points_collect) ID(pool_wish_start) ID(profile_open) ID(racing_finish) ID(racing_start) ID(reward_flight) \
    ID(robo_vacuum_off) ID(robo_vacuum_on) ID(shampoo_leak) ID(skin_tab_switch) ID(slide_movement) \
    ID(stop_fight_spray) ID(swing_noise) ID(throw_object) ID(tooltip_appear_davaroz) ID(treadmill_start) \
    ID(TV_film) ID(vacuumcleaner_loop) ID(vacuumcleaner_off) ID(vacuumcleaner_start) ID(water_flow) \
    ID(water_refill) ID(water_tap) ID(window_closed) ID(window_opened) ID(window_tooltip_open) ID(wish_complete) \
    ID(wish_completed) ID(wish_failed) ID(guest_hello) ID(guest_kitty_transfer) ID(heater_on) ID(heater_work) \
    ID(kitty_calling_agressive) ID(kitty_calling_common) ID(kitty_calling_cute) ID(kitty_in_the_arms) \
    ID(kitty_purring) ID(kitty_putted) ID(kitty_ragewish_running) ID(kitty_wish_completed) ID(knock_knock) \
    ID(open_first_aid) ID(pick_pills) ID(timer_off) ID(unlock_maternity_box) ID(kitty_born) ID(capybara_taken) \
    ID(capybara_ragewish) ID(capybara_calling_cute) ID(capybara_calling_common) ID(capybara_calling_agressive) \
    ID(capybara_on_hand) ID(dog_eating) ID(raccoon_fight) ID(trash_raccoon)
// clang-format on

#define VALUE(name) name,
enum class AudioClipID { AUDIO_CLIPS(VALUE) };
#undef VALUE

const std::string& AudioClipName(AudioClipID id);
std::span<const engine::EnumEntry> DescribeEnum(const AudioClipID*);

}  // namespace Quarlo::Audio

using Quarlo::Audio::AudioClipID;
