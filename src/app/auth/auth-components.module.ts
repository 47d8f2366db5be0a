import { ExplanationComponent } from './sign-in/explanation.component';
import { PellixOidcLoginComponent } from './sign-in/pellix-oidc-login.component';
import { SignInHelpComponent } from './sign-in/sign-in-help.component';
import { CompanyAccessCodeExplanationComponent } from './tenant/company-access-code-explanation.component';
import { TenantAssociationComponent } from './tenant/tenant-association.component';

/** The parts of the sign-in page. */
export const AuthComponentsModule = [
  CompanyAccessCodeExplanationComponent,
  ExplanationComponent,
  PellixOidcLoginComponent,
  SignInHelpComponent,
  TenantAssociationComponent,
] as const;
