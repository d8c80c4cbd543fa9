namespace Brisklume;

/// <summary>The description of a booster, once it is told which. It stays in the language in which it was told.</summary>
public sealed class UITextLanguagePropDes : UITextLanguage
{
    public void SetProp(StartPropType type) => Show("startProp.des." + type);
    public void SetProp(PropsType type) => Show("gameProp.des." + type);

    protected override void OnStart() { }
    public override bool CheckHasAnyKeyMatch(LangConfig languages) => true;
}

/// <summary>The name of a booster, once it is told which. It stays in the language in which it was told.</summary>
public class UITextLanguagePropName : UITextLanguage
{
    public virtual void SetProp(StartPropType type) => Show("startProp.name." + type);
    public virtual void SetProp(PropsType type) => Show("gameProp.name." + type);

    protected override void OnStart() { }
    public override bool CheckHasAnyKeyMatch(LangConfig languages) => true;

    /// <summary>Two texts in one: what is no key is shown as it is.</summary>
    protected void ShowBehind(string before, string name) =>
        Show(LangConfig.Current.GetLangByKey(before) + " " + LangConfig.Current.GetLangByKey(name));
}

/// <summary>"Buy" and the name.</summary>
public sealed class UITextLanguagePropNameBuy : UITextLanguagePropName
{
    public override void SetProp(StartPropType type) => ShowBehind("propBuy.button", "startProp.name." + type);
    public override void SetProp(PropsType type) => ShowBehind("propBuy.button", "gameProp.name." + type);
}

/// <summary>"Try" and the name.</summary>
public sealed class UITextLanguagePropNameBuyTry : UITextLanguagePropName
{
    public override void SetProp(StartPropType type) => ShowBehind("propBuy.try", "startProp.name." + type);
    public override void SetProp(PropsType type) => ShowBehind("propBuy.try", "gameProp.name." + type);
}
