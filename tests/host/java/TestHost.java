import com.vemlo.qv7.MyNativeActivity;
import com.vemlo.qv7.TestNativeCode;
import java.lang.reflect.Method;
import java.nio.charset.StandardCharsets;
import java.util.Arrays;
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

    public static void main(String[] options) throws ReflectiveOperationException {
        System.loadLibrary("qv7_finger");
        Method run = MyNativeActivity.class.getDeclaredMethod("run", String[].class);
        run.setAccessible(true);
        // Whatever a host passes, its machine lives on.
        for (String[] none : new String[][] {null, {null}}) {
            System.out.println("the game refused " + Arrays.toString(none) + ": " + run.invoke(null, (Object) none));
        }
        new Thread(TestHost::obey).start();
        Object end = run.invoke(null, (Object) options);
        System.out.println("the game refused a second start: " + run.invoke(null, (Object) options));
        System.exit((int) end);
    }
}
