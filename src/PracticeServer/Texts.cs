namespace HoaDang.PracticeServers;

/// <summary>What the server says to players. The client's English texts translate it.</summary>
internal static class Texts
{
    public const string BadRequest = "Có lỗi rồi. Bạn thử lại nhé!";
    public const string ServerFault = BadRequest;
    public const string ComingSoon = "Tính năng sắp ra mắt. Mời bạn quay lại sau nhé!";
    public const string LoginFirst = "Bạn hãy đăng nhập trước nhé!";
    public const string LoggedInElsewhere = "Tài khoản của bạn vừa đăng nhập ở một thiết bị khác.";
    public const string NotEnoughMoney = "Bạn không đủ xu. Hãy chọn mức cược thấp hơn nhé!";
    public const string FreshCoins = "Bạn đã hết xu. Hoa Đăng tặng bạn thêm xu để chơi tiếp!";

    public const string WrongLogin = "Tên đăng nhập hoặc mật khẩu không đúng!";
    public const string CaptchaNeeded = "Bạn nhập mã xác nhận rồi bấm Đăng nhập nhé!";
    public const string WrongCaptcha = "Mã xác nhận không đúng hoặc đã hết hạn!";
    public const string BadAccountName =
        "Tên đăng nhập phải có từ 5 đến 19 chữ cái, chữ số hoặc dấu gạch dưới và bắt đầu bằng chữ cái!";
    public const string AccountNameTaken = "Tên đăng nhập này đã có người dùng!";
    public const string NoPhoneNumber = "Tài khoản này chưa đăng ký số điện thoại nên không thể lấy lại mật khẩu!";
    public const string WrongPhoneNumber = "Tên đăng nhập hoặc số điện thoại không đúng!";
    public const string WrongCode = "Mã OTP không đúng hoặc đã hết hạn!";
    public const string WebLoginFailed = "Đăng nhập từ trang web không thành công. Bạn thử lại nhé!";

    public const string NoTurns = "Hôm nay bạn đã hết lượt quay. Ngày mai quay tiếp nhé!";

    public const string JackpotNews = "Chúc mừng {0} nổ hũ {1:N} xu tại {2}!";

    public static readonly IReadOnlyList<string> StandingNews =
    [
        "Chào mừng bạn đến với Hoa Đăng, đêm hội thả đèn trên dòng sông quê!",
        "Thần Đèn đã thức giấc: quay ngay, gom báu vật và rinh hũ lớn về nhà!",
        "Xu trong Hoa Đăng là xu chơi vui, không mua bán và không quy đổi.",
    ];

    public const string House = "Hoa Đăng";
    public const string WelcomeHeader = "Chào mừng bạn đến với đêm hội!";
    public const string WelcomeMail =
        "Hoa Đăng tặng bạn 5.000.000 xu để bắt đầu. Khi gần hết xu, bạn sẽ được tặng thêm. Chúc bạn chơi vui!";

    public const string BetsClosed = "Hết thời gian đặt cửa";
    public const string NoSuchSide = "Cửa đăt không hợp lệ";
    public const string BadStake = "Giá trị đặt cửa không hợp lệ";
    public const string TableGreeting = "Chào mừng bạn đến bàn chơi! Nói chuyện vui vẻ nhé.";
    public const string BothSides = "Bạn không thể đặt 2 cửa 1 lúc";

    public const string Code = "Mã OTP của bạn là {0}. Máy chủ luyện tập không gửi tin nhắn nên báo mã tại đây.";
}
