/*
 * Gives the same text to the profile reader of each login service and to the reader of redirects,
 * whatever it looks like. The seeds are two shapes of profile and one redirect with an escaped
 * code and a fragment.
 */
#include "support/Reader.h"
#include "widgets/social/AuthorizationBaseViewController.h"
#include "widgets/social/BaseOpenAuth.h"

// Takes damaged profiles and redirects of the login services.
namespace {

QByteArrayList seeds()
{
    return {R"({"message":"success","response":{"id":"7","name":"Ann"}})",
            R"({"id":7,"kakao_account":{"email":"a@b.c","profile":{"nickname":"Ann"}}})",
            "app://back?code=4%2F0A&state=10000000&error_description=no#_=_"};
}

void take(const QByteArray &bytes)
{
    const QString text = QString::fromUtf8(bytes);
    // Counts through the kinds from Naver to Apple, so a kind outside that range is not tried.
    for (int kind = BaseOpenAuth::Naver; kind <= BaseOpenAuth::Apple; ++kind)
        BaseOpenAuth::createOpenAuth(kind)->profileIn(text);
    AuthorizationRedirect::read(text, "app://back");
}

const Reader s_reader("login reply", seeds, take);

} // namespace
