// Capacitor runs this after each sync: the native projects aren't committed, and its templates lack what the app needs.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

function insertBefore(mark, text, file) {
  if (!existsSync(file)) return;
  const content = readFileSync(file, 'utf8');
  const at = content.lastIndexOf(mark);
  if (content.includes(text) || at < 0) return;
  writeFileSync(file, content.slice(0, at) + text + content.slice(at));
}

// The system may open the app under an address of its own: without one a sign-in doesn't find its way back.
insertBefore(
  '</activity>',
  `<intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="@string/custom_url_scheme" />
            </intent-filter>
        `,
  'android/app/src/main/AndroidManifest.xml',
);
insertBefore(
  '</dict>\n</plist>',
  `	<key>CFBundleURLTypes</key>
	<array>
		<dict>
			<key>CFBundleURLSchemes</key>
			<array>
				<string>$(PRODUCT_BUNDLE_IDENTIFIER)</string>
			</array>
		</dict>
	</array>
`,
  'ios/App/App/Info.plist',
);

// From Android 15 on the page would reach under the bars of the device, and its header under the clock.
insertBefore(
  '<item name="android:background">@null</item>',
  `<item name="android:windowOptOutEdgeToEdgeEnforcement">true</item>
        `,
  'android/app/src/main/res/values/styles.xml',
);
