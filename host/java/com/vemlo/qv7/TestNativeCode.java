package com.vemlo.qv7;

/** What the host tells the game, from any thread. */
public final class TestNativeCode {
    private TestNativeCode() {}

    public static native void setToken(String token);

    public static native void onpause();

    public static native void onresume();

    public static native void rechargesuccess();
}
