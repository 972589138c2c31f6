namespace Vyr.Sdk;

/// <summary>Receives the native platform's callbacks: one method for each kind, each with a JSON text.</summary>
public sealed class SDKReciver : Component
{
    public void onLoginFinish(string json) => SDKManager.onLoginFinish(json);
    public void onPayFinish(string json) => SDKManager.onPayFinish(json);
    public void onBindFinish(string json) => SDKManager.onBindFinish(json);
    public void onSwitchAccountFinish(string json) => SDKManager.onSwitchAccountFinish(json);
    public void onBindOrSwitchAccountFinish(string json) => SDKManager.onBindOrSwitchAccountFinish(json);
    public void OnPermissionPass(string json) => SDKManager.OnPermissionPass(json);
    public void onGoogleGameSignIn(string json) => SDKManager.onGoogleGameSignIn(json);
    public void onGoogleGameSignOut(string json) => SDKManager.onGoogleGameSignOut(json);
    public void IsGoogleGameAutoSignIn(string json) => SDKManager.IsGoogleGameAutoSignIn(json);
    public void onReceiveNotification(string json) => SDKManager.onReceiveNotification(json);
    public void onAction(string json) => SDKManager.onAction(json);
    public void OnNativePluginsNotice(string json) { }
}
