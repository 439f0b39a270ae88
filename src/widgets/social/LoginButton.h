#pragma once

#include <QImage>

// The built-in look of a login button. Display type 0 has a Korean caption, 1 an English one, and 2 only the service's
// initial. Null for an unknown service. The services' own pictures come first, if an owner has put them into res/ as
// "NaverLogin", "NaverLogin_E" and "NaverLogin_icon".
QImage loginButtonImage(int oauthKind, int displayType);
