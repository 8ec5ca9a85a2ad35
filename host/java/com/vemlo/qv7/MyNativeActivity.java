package com.vemlo.qv7;

import java.util.ArrayList;
import java.util.List;
import java.util.Timer;
import java.util.TimerTask;

/**
 * A host that runs the game on a desktop's Java machine and does for it what an Android activity would:
 * payments (every one succeeds), notifications and web pages, all told on the standard output.
 */
public final class MyNativeActivity {
    private static final Timer clock = new Timer(true);
    private static final List<TimerTask> notes = new ArrayList<>();

    static {
        System.loadLibrary("qv7");
    }

    private MyNativeActivity() {}

    private static native int run(String[] options);

    static void pay(String product, String user, String price, String name) {
        System.out.println("paid " + price + " for " + name);
        TestNativeCode.rechargesuccess();
    }

    static synchronized void addNotify(int kind, int seconds) {
        TimerTask note = new TimerTask() {
            @Override
            public void run() {
                System.out.println("the game has news of kind " + kind);
            }
        };
        notes.add(note);
        clock.schedule(note, seconds * 1000L);
        System.out.println("news of kind " + kind + " waits for " + seconds + " s");
    }

    static synchronized void removeAllNotify() {
        notes.forEach(TimerTask::cancel);
        notes.clear();
        System.out.println("no news waits");
    }

    static void openURL(String address) {
        System.out.println("see " + address);
    }

    public static void main(String[] options) {
        System.exit(run(options));
    }
}
