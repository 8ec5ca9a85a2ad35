import com.vemlo.qv7.MyNativeActivity;
import com.vemlo.qv7.TestNativeCode;
import java.nio.charset.StandardCharsets;
import java.util.Scanner;

/** The desktop's Java host, with a second thread that does what the lines of the standard input say. */
public final class TestHost {
    private static native void tap(float x, float y);

    private static native void closeWindow();

    private static void obey() {
        Scanner input = new Scanner(System.in, StandardCharsets.UTF_8);
        while (input.hasNext()) {
            switch (input.next()) {
                case "token" -> TestNativeCode.setToken(input.nextLine().strip());
                case "pause" -> TestNativeCode.onpause();
                case "resume" -> TestNativeCode.onresume();
                case "tap" -> tap(Float.parseFloat(input.next()), Float.parseFloat(input.next()));
                default -> throw new IllegalArgumentException("no such order");
            }
        }
        closeWindow();
    }

    public static void main(String[] options) throws ClassNotFoundException {
        System.loadLibrary("qv7_finger");
        Class.forName(MyNativeActivity.class.getName()); // loads the game
        new Thread(TestHost::obey).start();
        MyNativeActivity.main(options);
    }
}
