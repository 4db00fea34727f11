/*
 * Passes news of the store and of purchases on to listeners through static event lists that the
 * whole program shares. IAPService raises the two connection events after the controller has told
 * the products. The events for completed, failed and restored purchases come from IAPController,
 * just before it calls the product's own function.
 */
#pragma once
#include "game/Shop/IProduct.h"

/// Events of the shop, for features that are no products. If a listener throws an exception, it is logged and the
/// others are still called.
struct IAPEvents {
    static void AddCallbackToApiInitializeSuccess(Callback<> callback) { ready.Add(callback); }
    static void AddCallbackToApiInitializeFailure(Callback<> callback) { notReady.Add(callback); }
    static void AddCallbackToNewPurchaseInitiated(Callback<Ref<IProduct>> callback) { initiated.Add(callback); }
    static void AddCallbackToCompitePurchases(Callback<Ref<IProduct>> callback) { completed.Add(callback); }
    static void AddCallbackToPurchaseFailed(Callback<Ref<IProduct>> callback) { failed.Add(callback); }
    static void AddCallbackToPurchaseRestored(Callback<Ref<IProduct>> callback) { restored.Add(callback); }

    static void RemoveCallbackToApiInitializeSuccess(Callback<> callback) { ready.Remove(callback); }
    static void RemoveCallbackToApiInitializeFailure(Callback<> callback) { notReady.Remove(callback); }
    static void RemoveCallbackToNewPurchaseInitiated(Callback<Ref<IProduct>> callback) { initiated.Remove(callback); }
    static void RemoveCallbackToCompitePurchases(Callback<Ref<IProduct>> callback) { completed.Remove(callback); }
    static void RemoveCallbackToPurchaseFailed(Callback<Ref<IProduct>> callback) { failed.Remove(callback); }
    static void RemoveCallbackToPurchaseRestored(Callback<Ref<IProduct>> callback) { restored.Remove(callback); }

    // Not raised when the controller repeats its own OnInitialized after purchases have settled.
    static void CallApiInitializeSuccess() { ready.RaiseGuarded(); }
    static void CallInitializeFailure() { notReady.RaiseGuarded(); }
    static void CallNewPurchaseInitiated(Ref<IProduct> product) { initiated.RaiseGuarded(product); }
    // Listeners hear this before the goods are given, because OnPurchased follows it.
    static void CallCompletePurchase(Ref<IProduct> product) { completed.RaiseGuarded(product); }
    static void CallPurchaseFailed(Ref<IProduct> product) { failed.RaiseGuarded(product); }
    // Raised at each check that finds the product owned, for instance when a scene with it loads,
    // so listeners must cope with repeats.
    static void CallPurchaseRestored(Ref<IProduct> product) { restored.RaiseGuarded(product); }

private:
    static inline Event<> ready, notReady;
    static inline Event<Ref<IProduct>> initiated, completed, failed, restored;
};
