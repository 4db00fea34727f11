#pragma once
#include "game/Shop/IProduct.h"

/// What happens in the shop, for features that do not sell themselves. A listener's fault is logged, and the others are
/// still called.
struct IAPEvents {
    static void AddCallbackToApiInitializeSuccess(Callback<> callback) { OnApiInitializeSuccessCallbacks.Add(callback); }
    static void AddCallbackToApiInitializeFailure(Callback<> callback) { OnApiInitializeFailureCallbacks.Add(callback); }
    static void AddCallbackToNewPurchaseInitiated(Callback<Ref<IProduct>> callback) { OnNewPurchaseInitedCallbacks.Add(callback); }
    static void AddCallbackToCompitePurchases(Callback<Ref<IProduct>> callback) { OnPurchaseCompleteCallbacks.Add(callback); }
    static void AddCallbackToPurchaseFailed(Callback<Ref<IProduct>> callback) { OnPurchaseFailCallbacks.Add(callback); }
    static void AddCallbackToPurchaseRestored(Callback<Ref<IProduct>> callback) { OnPurchaseRestoredCallbacks.Add(callback); }

    static void RemoveCallbackToApiInitializeSuccess(Callback<> callback) { OnApiInitializeSuccessCallbacks.Remove(callback); }
    static void RemoveCallbackToApiInitializeFailure(Callback<> callback) { OnApiInitializeFailureCallbacks.Remove(callback); }
    static void RemoveCallbackToNewPurchaseInitiated(Callback<Ref<IProduct>> callback) { OnNewPurchaseInitedCallbacks.Remove(callback); }
    static void RemoveCallbackToCompitePurchases(Callback<Ref<IProduct>> callback) { OnPurchaseCompleteCallbacks.Remove(callback); }
    static void RemoveCallbackToPurchaseFailed(Callback<Ref<IProduct>> callback) { OnPurchaseFailCallbacks.Remove(callback); }
    static void RemoveCallbackToPurchaseRestored(Callback<Ref<IProduct>> callback) { OnPurchaseRestoredCallbacks.Remove(callback); }

    static void CallApiInitializeSuccess() { OnApiInitializeSuccessCallbacks.RaiseGuarded(); }
    static void CallInitializeFailure() { OnApiInitializeFailureCallbacks.RaiseGuarded(); }
    static void CallNewPurchaseInitiated(Ref<IProduct> product) { OnNewPurchaseInitedCallbacks.RaiseGuarded(product); }
    static void CallCompletePurchase(Ref<IProduct> product) { OnPurchaseCompleteCallbacks.RaiseGuarded(product); }
    static void CallPurchaseFailed(Ref<IProduct> product) { OnPurchaseFailCallbacks.RaiseGuarded(product); }
    static void CallPurchaseRestored(Ref<IProduct> product) { OnPurchaseRestoredCallbacks.RaiseGuarded(product); }

private:
    static inline Event<Ref<IProduct>> OnNewPurchaseInitedCallbacks, OnPurchaseCompleteCallbacks, OnPurchaseFailCallbacks,
        OnPurchaseRestoredCallbacks;
    static inline Event<> OnApiInitializeSuccessCallbacks, OnApiInitializeFailureCallbacks;
};
