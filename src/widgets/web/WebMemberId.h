#pragma once

// The ids by which scripts reach what both the web page and the editor have.
namespace WebMemberId {

enum Id {
    Source = 785,
    Login = 817, // the second argument is the user, the third the password
};

} // namespace WebMemberId
